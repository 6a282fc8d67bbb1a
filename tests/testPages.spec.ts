/*
 * Presses the buttons of the simulator's test pages and compares the alerts that follow with the
 * expected ones. Alerts are collected from before the page opens and polled, as the phone's
 * answers arrive after the clicks.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support'

/**
 * Call it before the page opens, because earlier alerts are not recorded. Each dialog must be
 * accepted, or it would block the page and the next click. The returned array keeps growing.
 */
function alertsOf(page: Page) {
  const alerts: string[] = []
  page.on('dialog', (dialog) => {
    alerts.push(dialog.message())
    void dialog.accept()
  })
  return alerts
}

// Each row holds the page, the number of alerts and some texts that must be among them, in
// whatever order. For trv that means 15 alerts, two of which are named.
for (const [name, count, ...texts] of [
  ['trv', 15, '一共选择了1张', '一共选择了2张'],
  ['appAPITest', 10, '当前城市:深圳市'],
] as const)
  test(`the phone answers each button of ${name}`, async ({ page }) => {
    const alerts = alertsOf(page)
    await page.goto(`/testpages/${name}.html`)
    for (const button of await page.getByRole('button').all()) await button.click()
    await expect.poll(() => alerts).toHaveLength(count)
    expect(alerts).toEqual(expect.arrayContaining(texts))
  })

test('MyTest calls the phone in the short form', async ({ page, sim }) => {
  const alerts = alertsOf(page)
  await page.goto('/testpages/MyTest.html')
  for (const button of await page.getByRole('button').all()) await button.click()
  await expect.poll(() => alerts).toEqual(['完成回调'])
  await expect
    .poll(() => sim.calls())
    .toMatchObject([
      { name: 'hello', params: '22' },
      { name: 'toastHello', params: 'hello from h5' },
    ])
})

test('the weighbridge page shows what stands on the scale', async ({ page, sim }) => {
  const alerts = alertsOf(page)
  await sim.set({ scales: { entry: 1234.5, exit: 0 } })
  // The page never reconnects, and the device port changes hands when another simulator ends.
  await expect(async () => {
    // Each try starts with an empty list, since the comparison below covers the whole list and
    // alerts from a failed try would break it.
    alerts.length = 0
    await page.goto('/sim/weighbridge')
    await expect(page.locator('#test')).toHaveText('1234.5')
    expect(alerts).toEqual(['12', '{"socket":{}}', '3'])
  }).toPass()
})
