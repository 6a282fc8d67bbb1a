/*
 * Reads the questions and answers as a signed-in driver, as somebody with a shared link, and
 * without a network. Two tests replace the answer with their own markup, and check what of it
 * survives and where its links lead.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

test('a user finds an answer and looks at its pictures', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/#/questionNew/index?id=4')
  await expect(page.getByText('泥头车司机常见问题')).toBeVisible()
  await page.getByText('扫描与放行').click()
  await page.getByText('车牌扫描不出来怎么办？').click()
  await expect(page.getByText('操作步骤：')).toBeVisible()
  await page.locator('article img').nth(1).click()
  await expect(page.getByText('2 / 2')).toBeVisible()
  // A driver is signed in, yet the request carries the site administrator's role, and as text.
  await expect
    .poll(() => sim.calls('/api/user/getCategorize'))
    .toMatchObject([{ params: { roleId: `${Role.siteAdmin}` } }])
})

test('a shared answer opens without a login, and nothing in it runs', async ({ page, sim }) => {
  await sim.set({ native: false })
  // The bold text must survive, while the broken picture and the link would each raise an alert if
  // their scripts ran.
  const content =
    '<p>载重 <b>20吨</b></p><img src="gone.png" onerror="alert(1)"><a href="javascript:alert(2)">更多</a>'
  await page.route('**/api/user/getProblemById', (route) =>
    route.fulfill({ json: { status: 0, data: { content } } }),
  )
  const alerts: string[] = []
  page.on('dialog', (dialog) => {
    // With a listener in place Playwright no longer closes dialogs itself, so an open one would
    // block the page.
    alerts.push(dialog.message())
    return dialog.dismiss()
  })
  // Unless encoded, the & in the title would end the parameter there.
  await page.goto(`/#/questionNew/detail?id=1&title=${encodeURIComponent('超载 & 罚款')}&fromShare=1`)
  await expect(page.getByRole('heading', { name: '超载 & 罚款' })).toBeVisible()
  await page.getByText('更多').click()
  await expect(page.locator('b', { hasText: '20吨' })).toBeVisible()
  await expect(page.getByRole('button', { name: '分享' })).toHaveCount(0)
  // Checked last, after the picture had its time to fail and the link was clicked.
  expect(alerts).toEqual([])
})

test('an answer brings no form and no styles, and its links leave the app alone', async ({ page, sim }) => {
  const content = `<p style="position:fixed;inset:0">见<a href="https://example.com/a" target="_self">说明书</a></p>
    <style>article { display: none }</style><form action="https://example.com"><input name="password"></form>`
  await page.route('**/api/user/getProblemById', (route) =>
    route.fulfill({ json: { status: 0, data: { content } } }),
  )
  await page.goto('/#/questionNew/detail?id=1')
  await page.getByText('说明书').click()
  // The app is asked to open the address, and the page itself stays where it is.
  await expect.poll(() => sim.calls('openurl')).toMatchObject([{ params: { url: 'https://example.com/a' } }])
  await expect(page).toHaveURL(/questionNew/)
  // Looks only inside the answer, because the page around it may have styles of its own.
  await expect(page.locator('.answer').locator('form, input, style, [style]')).toHaveCount(0)
  await expect(page.getByText('说明书')).toHaveAttribute('target', '_blank')
})

test('without a network the questions say so, and come with another try', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  // Only the first request is cut off, so the retry reaches the server.
  await page.route('**/api/user/getCategorize', (route) => route.abort(), { times: 1 })
  await page.goto('/#/questionNew/index?id=4')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  // A failure must not look like an empty list.
  await expect(page.getByText('暂无数据')).toHaveCount(0)
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('扫描与放行')).toBeVisible()
})
