import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { List } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { h, type Component } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import ScanOrderData from './ScanOrderData.vue'
import ScanSiteData from './ScanSiteData.vue'
import { administratorData, bossData, driverData } from './siteData'

enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

type Query = Record<string, string>

const may = (day: number): [Date, Date] => [new Date(2024, 4, day), new Date(2024, 4, day)]

/** A panel on the scan page of an administrator, or of a truck driver who acts for the site. */
async function open(panel: Component, role: Role = Role.siteAdmin) {
  const platform = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  project.MU_set_create_user({ id: 1 })

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/:family/scan', name: 'scan', component: { render: () => h(panel) } },
      { path: '/:other(.*)', name: 'other', component: { render: () => null } },
    ],
  })
  await router.push(role === Role.driver ? '/siteCarDriver/scan' : '/siteAdmin/scan')
  const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  const wait = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds)
    await flushPromises()
  }
  const openTab = async (name: string) => {
    await page
      .findAll('[role=tab]')
      .find((tab) => tab.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  return { ...platform, project, router, page, wait, openTab }
}

async function openSiteData(role?: Role) {
  const variant = role === Role.driver ? driverData : role === Role.siteBoss ? bossData : administratorData
  const opened = await open({ render: () => h(ScanSiteData, { variant }) }, role)
  const panel = opened.page.findComponent(ScanSiteData)
  const datainit = (...args: Parameters<typeof panel.vm.datainit>) => panel.vm.datainit(...args)
  return { ...opened, datainit }
}

test('a late answer about another day is never shown', async () => {
  const { page, on, datainit, openTab } = await openSiteData()
  let answerFirst = () => {}
  on('/api/report/groupByCarAndPlace', async (query) => {
    const { startDate } = query as Query
    if (startDate === '2024-05-01') await new Promise<void>((resolve) => (answerFirst = resolve))
    return { status: 0, data: { [`车${startDate}`]: [{ muckplace: '西山', total: 1 }] } }
  })
  await datainit(may(1))
  await openTab('车牌')
  await datainit(may(2), 'changeDate')
  answerFirst()
  await flushPromises()
  expect(page.text()).toContain('车2024-05-02')
  expect(page.text()).not.toContain('车2024-05-01')
})

test('places and self-dumping never show each other’s trucks', async () => {
  const { page, on, datainit, openTab } = await openSiteData()
  let answerPlaces = () => {}
  on('/api/muckplace/getPlaceTeamCarCount', async (query) => {
    const { isAssign } = query as { isAssign: number }
    if (isAssign) await new Promise<void>((resolve) => (answerPlaces = resolve))
    return { status: 0, data: [{ muckplace: isAssign ? '海边码头' : '路边' }] }
  })
  await datainit(may(1))
  await openTab('渣土场')
  await openTab('自倒')
  answerPlaces()
  await flushPromises()
  expect(page.text()).toContain('路边')
  expect(page.text()).not.toContain('海边码头')
})

test('the days end where the boss lets the administrator look no further', async () => {
  const { page, on, datainit } = await openSiteData()
  const dayBefore = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')
  on('/api/user/getConfig', () => ({ status: 0, data: { authority: { limitSeeData: true, limitTime: 1 } } }))
  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: ['4'] } }))
  on('/api/car/carOrderBills', (query) => {
    const days = Number((query as Query).dateTime ?? 0)
    return { status: 0, data: { date: dayBefore(days), list: [], nextDateTime: String(days + 1) } }
  })
  await datainit(may(1))
  const list = page.findComponent(List)
  for (let day = 0; day < 2; day++) {
    list.vm.$emit('load')
    await flushPromises()
  }
  expect(page.text()).toContain(dayBefore(1))
  expect(page.text()).not.toContain(dayBefore(2))
  expect(page.text()).toContain('没有更多了')
})

test('days without orders are passed over, but not beyond the limit', async () => {
  const { page, on, datainit, openTab } = await openSiteData()
  const dayBefore = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')
  const asked: string[] = []
  on('/api/user/getConfig', () => ({ status: 0, data: { authority: { limitSeeData: true, limitTime: 3 } } }))
  on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: [4] } }))
  on('/api/report/orderStatisticsByProjectId', (query) => {
    const date = (query as Query).startDate
    asked.push(date)
    const nextDate = dayjs(date).subtract(1, 'day').format('YYYY-MM-DD')
    return { status: 0, data: { date, nextDate, day: { dayCount: date === dayBefore(2) ? 5 : 0 } } }
  })
  await datainit(may(1))
  await openTab('卡牌')
  const list = page.findAllComponents(List).pop()!
  for (let day = 0; day < 10 && !list.props('finished'); day++) {
    list.vm.$emit('load')
    await flushPromises()
  }
  expect(page.findAll('h3').map((title) => title.text())).toEqual([`${dayBefore(2)}（白班）`])
  expect(asked).toEqual([0, 1, 2, 3, 4].map(dayBefore))
})

test('the limit of a boss says nothing about the site of another one', async () => {
  const { hold, on, datainit, project } = await openSiteData()
  on('/api/user/getConfig', () => ({ status: 0, data: { authority: { limitSeeData: true } } }))
  const answer = hold('/api/user/getSpecialUser')
  const loaded = datainit(may(1))
  await flushPromises()
  project.MU_set_create_user({ id: 2 })
  answer()
  await loaded
  expect(project.calendar_min_date).toBe('')
})

test('when the boss’s limit is unknown, the panel says so and can be asked again', async () => {
  const { page, cut, on, datainit } = await openSiteData()
  cut('/api/user/getConfig')
  await datainit(may(1))
  expect(page.text()).toContain('网络信号差，请稍后再试')

  on('/api/user/getConfig', () => ({ status: 0, data: {} }))
  await page
    .findAll('button')
    .find((button) => button.text() === '重试')!
    .trigger('click')
  await flushPromises()
  expect(page.text()).toContain('粤B')
})

test('the panels tell whether they are fresh', async () => {
  const { cut, datainit } = await openSiteData()
  expect(await datainit(may(1))).toBe(true)
  cut('/api/car/carOrderBills')
  expect(await datainit(may(1), 'changeDate')).toBe(false)
})

const gaps = { gone: null }
const hours = { assignCount: null, noAssignCount: { 0: null, 1: {}, 2: { finish_time: '08', total: 7 } } }
const fleets = {
  ...gaps,
  甲: {
    data: { ...gaps, A: { data: { ...gaps, 黄土: { data: { ...gaps, 西山: {} } }, 沙: { data: null } } } },
  },
  乙: { data: null },
}
const places = { ...gaps, 1: { teams: { ...gaps, 甲: { cars: { ...gaps, 1: { plateNumber: '粤A1' } } } } } }
const muck = [null, { child: { ...gaps, 1: { child: [null, { muckplace: '西山', total: null }] } } }]

test.each([
  [
    '车辆',
    '/api/car/carOrderBills',
    {
      date: '2024-05-01',
      nextDateTime: '1',
      inCount: null,
      list: { ...gaps, 1: { car_plate_number: '粤A1', img: 'null' } },
    },
    '入场车数：0',
  ],
  ['渣土场', '/api/report/assign', { ...hours, workManager: [null, { user: null }] }, '自倒 7车'],
  ['渣土场', '/api/report/assign', null, '自倒 0车'],
  ['自倒', '/api/muckplace/getPlaceTeamCarCount', places, '粤A1'],
  ['车牌', '/api/report/groupByCarAndPlace', { ...gaps, A: [null, {}], B: { 3: { total: 2 } } }, 'B(2)'],
  [
    '卡牌',
    '/api/report/orderStatisticsByProjectId',
    { date: '2024-05-01', night: null, day: { dayCount: 1, dayList: [null, { plateNumber: '粤A1' }] } },
    '粤A1',
  ],
  ['车队', '/api/carteam/groupByGroupAndMucktypeAndPlace', { data: fleets }, 'A黄土西山0'],
  ['土类型', '/api/car/countByCarPlaceTypeNew', muck, '西山0车'],
  ['挖机', '/api/digger/diggerCount', { ...gaps, 1: { digger_name: '1号', plates: null } }, '挖机：1号'],
])('%s draws what it can of a damaged answer of %s', async (tab, path, data, shown) => {
  const { page, on, project, datainit, openTab } = await openSiteData()
  project.Selected.projectConfig.in_out.isDigger = 1
  on(path, () => ({ status: 0, data }))
  await datainit(may(1))
  await openTab(tab)
  expect(page.text()).toContain(shown)
  expect(page.text()).not.toMatch(/undefined|null|NaN|无法显示|网络信号差/)
})

test('a shift that was changed on another page counts here, too', async () => {
  const { calls, datainit, openTab, router } = await openSiteData()
  await datainit(may(1))
  await openTab('车牌')
  await router.push('/other')
  useCommonStore().MU_set_workType({ id: 'night', txt: '晚班' })
  router.back()
  await flushPromises()
  const shifts = calls('/api/report/groupByCarAndPlace').map(({ params }) => (params as Query).workType)
  expect(shifts).toEqual(['24', 'night'])
})

test('a plate that was typed before the user left is searched when he is back', async () => {
  const { page, calls, datainit, router } = await openSiteData()
  await datainit(may(1))
  await page.find('input').setValue('粤B6')
  await router.push('/other')
  router.back()
  await flushPromises()
  const plates = calls('/api/car/carOrderBills').map(({ params }) => (params as Query).plateNumber)
  expect([...new Set(plates)]).toEqual(['', '粤B6'])
})

test('a truck driver’s panel asks for his role, and has no cards', async () => {
  const { page, calls, datainit, wait } = await openSiteData(Role.driver)
  vi.useFakeTimers()
  void datainit(may(1))
  await flushPromises()
  expect(calls('/api/car/carOrderBills')).toEqual([])
  await wait(1000)
  expect(calls('/api/car/carOrderBills')[0].params).toMatchObject({ roleId: Role.driver, driverOutId: 3 })
  expect(page.text()).not.toContain('卡牌')
})

test('the counts belong to the site, the day and the shift, or are not there', async () => {
  const { page, on, wait, project } = await open(ScanOrderData)
  const { datainit } = page.findComponent(ScanOrderData).vm
  on('/api/count/projectOrderCount', (query) => {
    const { startDate } = query as Query
    return startDate === '2024-05-03' ? { status: -1 } : { status: 0, data: { total: startDate.slice(-2) } }
  })
  const total = () => page.find('.cells button').text()
  vi.useFakeTimers()

  void datainit(may(1))
  expect(total()).toBe('-全部工单')
  await wait(1000)
  expect(total()).toBe('01全部工单')

  void datainit(may(2))
  await wait(500)
  expect(total()).toBe('-全部工单')
  void datainit(may(3))
  await wait(1000)
  expect(total()).toBe('-全部工单')

  void datainit(may(1))
  await wait(500)
  expect(total()).toBe('-全部工单')
  await wait(500)
  project.SET_SELECT_PROJECT({ id: 102, title: '前海湾', projectConfig: {} })
  await flushPromises()
  expect(total()).toBe('-全部工单')
})

test('the boss has his own tabs, and no limit', async () => {
  const { page, calls, project, datainit, openTab } = await openSiteData(Role.siteBoss)
  const titles = () => page.findAll('[role=tab]').map((tab) => tab.text())
  project.MU_Calendar_min_date(dayjs().add(1, 'day').toDate())
  await datainit([new Date(2020, 0, 1), new Date()])
  expect(titles()).toEqual(['车辆', '土类型', '卡牌', '车牌', '渣土场', '自倒', '车队'])
  expect(page.text()).toContain('粤B')
  expect(calls('/api/user/getConfig')).toEqual([])

  const { in_out } = project.Selected.projectConfig
  in_out.diggerManage = 1
  await flushPromises()
  await openTab('挖机')
  expect(page.text()).toMatch(/挖机：2\s挖机司机：2\s装车单：\d+.*李铁牛/)
  expect(calls('/diggerapi/digger/getCountByDigger')).toMatchObject([
    { params: { projectId: 101, userId: 1, roleId: Role.siteBoss, workType: '24', startDate: '2020-01-01' } },
  ])

  in_out.diggerManage = 0
  await flushPromises()
  expect(page.find('[role=tab][aria-selected=true]').text()).toBe('车辆')
  Object.assign(in_out, { isDigger: 1, diggerManage: 1 })
  await flushPromises()
  expect(titles().slice(-2)).toEqual(['挖机', '挖机'])
})

test.each([
  [Role.siteAdmin, true],
  [Role.siteBoss, false],
])('back on the trucks, role %i sees the old ones meanwhile: %s', async (role, isKept) => {
  const { page, hold, datainit, openTab } = await openSiteData(role)
  await datainit(may(1))
  await openTab('土类型')
  hold('/api/car/carOrderBills')
  await openTab('车辆')
  expect(page.text().includes('出场车数')).toBe(isKept)
})

test('another site begins without a search', async () => {
  const { page, calls, project, datainit } = await openSiteData(Role.siteBoss)
  await page.find('input').setValue('粤B6')
  project.SET_SELECT_PROJECT({ id: 102, title: '前海湾', projectConfig: {} })
  await flushPromises()
  await datainit(may(1))
  expect(calls('/api/car/carOrderBills')[0].params).toMatchObject({ projectId: 102, plateNumber: '' })
})

test('trucks that were asked for late, at another site, are gone when the user is back', async () => {
  const { page, on, hold, project, router, datainit, openTab } = await openSiteData()
  const goTo = async (id: number) => {
    await router.push('/other')
    project.SET_SELECT_PROJECT({ id, title: `${id}`, projectConfig: {} })
    router.back()
    await flushPromises()
  }
  on('/api/car/carOrderBills', (query) => {
    const list = [{ car_plate_number: `车${(query as Query).projectId}` }]
    return { status: 0, data: { date: '2024-05-01', list, nextDateTime: '1' } }
  })
  const answerLimit = hold('/api/user/getConfig')
  void datainit(may(1))
  await openTab('车牌')
  await goTo(102)
  answerLimit()
  await flushPromises()
  await goTo(101)

  hold('/api/car/carOrderBills')
  await openTab('车辆')
  expect(page.text()).not.toContain('车102')
})
