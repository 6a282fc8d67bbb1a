/*
 * Creates a site as a boss and asks for a change of one as an administrator. Both tests first
 * provoke a refusal by the form, then mend the input, and finally compare what the server
 * received.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

test('a site boss creates a site', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/siteinformation?creat=1')
  const save = page.getByRole('button', { name: '确认' })

  await page.getByPlaceholder('点击选择项目地址').click()
  await expect(page.getByPlaceholder('请输入详细地址')).toHaveValue('莲花街道')
  // Turning the phone makes the type larger, and must not cut it.
  await page.setViewportSize({ width: 667, height: 375 })
  const street = page.getByPlaceholder('请输入详细地址')
  // The difference is the height of text that doesn't fit. One pixel is allowed for rounding, two
  // are not.
  await expect.poll(() => street.evaluate((field) => field.scrollHeight - field.clientHeight)).toBeLessThan(2)
  await page.setViewportSize({ width: 375, height: 667 })

  // Seven characters with the spaces, but only four that count, so the name is one short of the
  // five required.
  await page.getByPlaceholder('请输入项目名称').fill('前 海 二 期')
  await save.click()
  await expect(page.getByText('工地项目名称不少于5个汉字！')).toBeVisible()

  await page.getByPlaceholder('请输入项目名称').fill('前海二期土石方工程')
  await page.getByPlaceholder('请选择土方单位').click()
  await page.getByText('顺通土石方工程有限公司').click()
  await save.click()
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect(page).toHaveURL(/siteBoss\/home$/)

  // The order matters: the site is created before its settings are stored, and the indexes used
  // below rely on it.
  const steps = [
    '/api/company/list',
    'selectAddress',
    '/api/project/createBuildingProject',
    '/api/approval/getPendingCountNew',
    '/api/projectConfig/set',
  ]
  // The open sheet may have had the time to ask for more companies.
  const calls = (await sim.calls(...steps)).filter(({ params }) => (params as { page?: number })?.page !== 2)
  // The home goes on to ask for its own counts.
  expect(calls.slice(0, steps.length).map(({ name }) => name)).toEqual(steps)
  expect(calls[2].params).toMatchObject({
    title: '前海二期土石方工程',
    city: '深圳市',
    dumperCompanyId: '52',
  })
  // The settings travel as JSON text, so they are parsed before they are compared with the page's
  // own defaults.
  const { config } = calls[4].params as { config: string }
  expect(JSON.parse(config)).toEqual(await page.evaluate(() => window.initProjectConifg))
})

test('a site administrator asks for a change', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  // The chosen site has to be in the storage before the page starts, because the address names
  // none.
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await page.goto('/#/userCenter')
  await page.getByText('设置').waitFor()
  await page.goto('/#/common/siteinformation')
  const ask = page.getByRole('button', { name: '申请修改' })
  await ask.click()
  await expect(page.getByText('无修改任何内容')).toBeVisible()

  await page.getByPlaceholder('请输入项目名称').fill('滨江新城一期（二标段）')
  await ask.click()
  await expect(page.getByText('已发送申请')).toBeVisible()
  await expect(page).toHaveURL(/userCenter$/)
  // Takes the first request. It already has the new title, so the attempt without changes has sent
  // nothing.
  const [change] = await sim.calls('/api/project/applyUpdateProject')
  expect(change.params).toMatchObject({ id: '101', roleId: Role.siteAdmin, title: '滨江新城一期（二标段）' })
})
