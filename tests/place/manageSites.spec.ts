/*
 * Walks through the management of dumping sites: creating, deleting, restoring and renaming them,
 * limiting what administrators see, keeping unloading areas, and starting work. The pages take
 * their site from an earlier selection, so most tests pass the home page first through `openAt`.
 * Several steps cut off a request on purpose, to show that the page then neither offers nor
 * displays data of another site or an unknown state.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, listItem, swipeLeft, toast, typeCode } from '../steps'
import { expect, test } from '../support'

/**
 * The dialogs label this button '确认' or '确定', and the pattern accepts both.
 */
const confirm = (page: Page, name: string) =>
  page
    .getByRole('dialog', { name })
    .getByRole('button', { name: /确[认定]/ })
    .click()

/** Selects a site on the home page, and goes on to one of its pages. */
async function openAt(page: Page, title: string, path: string) {
  // The paths of the callers don't name a site, so it has to be selected on the home page first.
  // Waiting for the project view makes sure that the selection has taken place.
  await page.goto('/#/')
  await listItem(page, title).click()
  await expect(page).toHaveURL(/ProjectView/)
  await page.goto(`/#${path}`)
}

test('the boss creates a site, deletes it with a code, and restores it with another', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeBoss)
  await page.goto('/')
  await page.getByRole('button', { name: '新建项目' }).click()
  await page.getByPlaceholder('请输入项目名称').fill('宝安 石岩受纳场')
  // The field for the detailed address doesn't exist until a place has been chosen.
  await expect(page.getByPlaceholder('请输入详细地址')).toHaveCount(0)
  await page.getByPlaceholder('点击选择项目地址').click()
  await page.getByPlaceholder('请输入详细地址').fill('石岩街道9号')
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('请选择公司名称')
  await page.getByPlaceholder('请选择公司').click()
  await page.getByText('宏达土石方工程有限公司').click()
  // The earlier attempt without a company and this double click must together lead to one call,
  // since the list below has to match in length too. The space in the typed name is gone from the
  // card.
  await button(page, '确认').dblclick()
  const card = listItem(page, '宝安石岩受纳场')
  await expect(card).toContainText('未开工')
  await expect
    .poll(() => sim.calls('/api/place/add'))
    .toMatchObject([{ params: { dumpCompanyId: 51, userId: 7 } }])

  await swipeLeft(card)
  await card.getByRole('button', { name: '删除' }).click()
  await confirm(page, '删除提示')
  await typeCode(page)
  await confirm(page, '短信验证')
  await expect(card).toHaveCount(0)

  await page.getByRole('link', { name: '回收站' }).click()
  await button(page, '选择').click()
  // Restores the site deleted above together with one that was in the bin from the start.
  for (const name of ['宝安石岩受纳场', '光明临时消纳点']) await page.getByRole('checkbox', { name }).click()
  await page.getByRole('button', { name: '恢复' }).click()
  await confirm(page, '恢复提示')
  await expect(card).toBeVisible()
  await expect(listItem(page, '光明临时消纳点')).toBeVisible()
})

test('the boss renames a site, and an administrator asks him for another address', async ({ page, sim }) => {
  await sim.signIn(Role.placeBoss)
  await openAt(page, '坪山渣土场', '/place/createProject?modify=3')
  // Saving without a change must be refused with a message of its own.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('暂无修改项！')
  await page.getByPlaceholder('请输入项目名称').fill('坪山第一渣土场')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')

  await sim.signIn(Role.placeAdmin)
  await page.goto('/')
  await openAt(page, '坪山第一渣土场', '/place/createProject?modify=2')
  await page.getByPlaceholder('请输入详细地址').fill('碧岭街道2号门')
  await button(page, '申请修改').click()
  await expect(page).toHaveURL(/placeAdminProjectView/)
  // Just the detailed address was typed, but the request has to carry the city, area, position and
  // company as well.
  await expect
    .poll(() => sim.calls('/api/muckplace/managerModifyMuckplaceProject'))
    .toMatchObject([
      { params: { projectId: 701, city: '深圳市', area: '坪山区', lon: '114.35', manageCompanyId: 54 } },
    ])
})

test('a limit is saved into the whole configuration, and never after a failed read', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeBoss)
  await openAt(page, '坪山渣土场', '/placeBoss/bossPlaceConfig')
  await page.getByRole('switch', { name: '禁止查看土票批次' }).click()
  await expect(toast(page)).toHaveText('设置成功')
  // One switch was touched, and still the other settings must go along with it, or saving would
  // wipe them out.
  const config = { equipConfig: [{}], placeSeeData: { isSeeBatch: false, isSeeCode: true } }
  await expect
    .poll(() => sim.calls('/api/place/setConfig'))
    .toMatchObject([{ params: { placeId: 701, config } }])
  await page.getByText('请选择生效的管理员').click()
  await expect(page.getByRole('checkbox', { name: '钱小芳' })).toBeChecked()

  // Without a known configuration there is nothing to merge a switch into, so the page must show
  // none.
  await page.route('**/api/place/getConfig', (route) => route.abort())
  await openAt(page, '龙岗东湖渣土场', '/placeBoss/bossPlaceConfig')
  await expect(toast(page)).toHaveText('网络信号差!')
  await expect(page.getByRole('switch')).toHaveCount(0)
})

test('the boss keeps the unloading areas of each site apart', async ({ page, sim }) => {
  await sim.signIn(Role.placeBoss)
  await openAt(page, '坪山渣土场', '/placeBoss/uploadMuck')
  await button(page, '新增').click()
  // The spaces and quotation marks around the name must be dropped: it appears as 西侧.
  await page.getByPlaceholder('请输入卸土区域').fill(' "西侧" ')
  await confirm(page, '添加卸土区域')
  await expect(page.getByText('西侧', { exact: true })).toBeVisible()
  await button(page, '编辑').click()
  await button(page, '删除A区').click()
  await confirm(page, '删除卸土区域提示')
  // A list here demands exactly these areas in this order, so it also proves that A区 has gone.
  await expect(page.getByRole('listitem')).toHaveText(['B区', '东侧回填区', '西侧'])

  // The second site fails to load its areas. B区 exists at the first one and would give away a list
  // left over from there.
  await page.route('**/api/unloadingPlace/getList?isPage=0&muck_place_id=702', (route) => route.abort())
  await openAt(page, '龙岗东湖渣土场', '/placeBoss/uploadMuck')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await expect(page.getByText('B区')).toHaveCount(0)
})

test('an administrator works at one site at a time, also after a restart without a network', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeAdmin)
  await page.goto('/')
  await listItem(page, '龙岗东湖渣土场').click()
  await expect(page).toHaveURL(/placeAdminProjectView/)
  await expect
    .poll(() => sim.calls('getConfigServer', 'WagonConnect'))
    .toMatchObject([
      { params: { projectID: 702, configServers: expect.stringContaining('approachBridge') } },
      { params: { type: 6, projectID: 702 } },
    ])
  await expect.poll(() => sim.calls('/api/manager/goToWork')).toMatchObject([{ params: { projectId: 702 } }])

  // From here the list can't be loaded, so the site and its working state must come from what the
  // app remembers.
  await page.route('**/api/place/list', (route) => route.abort())
  await page.goto('/')
  await expect(page.getByRole('listitem').first()).toContainText(/龙岗东湖渣土场\s*上班中/)
  await listItem(page, '坪山渣土场').click()
  await expect(toast(page)).toHaveText('您正在其它渣土场上班，请先下班')
  // Looks at the latest call alone, because earlier pages have made calls of their own.
  await expect
    .poll(async () => (await sim.calls('showTabBar')).pop())
    .toMatchObject({ params: { flag: '1' } })
})
