import type { Page } from '@playwright/test'

/** Taps days in the open calendar, given as days before today, and confirms them. */
export async function chooseDaysAgo(page: Page, ...daysAgo: number[]) {
  const sheet = page.getByRole('dialog', { name: '日期选择' })
  for (const ago of daysAgo) {
    const [month, day] = await page.evaluate(
      (time) => {
        const date = new Date(time)
        return [`${date.getFullYear()}年${date.getMonth() + 1}月`, String(date.getDate())]
      },
      Date.now() - ago * 86_400_000,
    )
    // The first month has no title of its own.
    const months = sheet.locator('.van-calendar__month')
    const titled = months.filter({ hasText: month })
    await months.first().waitFor({ state: 'attached' })
    const days = (await titled.count()) ? titled : months.first()
    await days.scrollIntoViewIfNeeded()
    await days.getByRole('gridcell', { name: ago ? new RegExp(`^\\D*${day}\\D*$`) : '今天' }).click()
  }
  await sheet.getByRole('button', { name: '确定' }).click()
}
