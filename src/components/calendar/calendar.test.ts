/*
 * Tests the text of the date bar, the moments that a choice stands for, the marks that each role
 * asks for, and the limits that a boss sets for an administrator. The first two call plain
 * functions. The others run the real stores against a simulated platform: `signIn` chooses the
 * role and the site, handlers set with `on` answer by path, and `open` mounts the bar, after which
 * the limits are read from the stores.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, expect, test } from 'vitest'
import { h } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useDigMachineStore } from '@/store/digMachine'
import { useDriverStore } from '@/store/driver'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareAdminStore } from '@/store/wareAdmin'
import { currentRoute } from '@/utils/currentRoute'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { barText } from './bars/barText'
import { loadMarks } from './marks'
import { statRange } from './statRange'
import WorkTypeCalendarBar from './bars/WorkTypeCalendarBar.vue'

enableAutoUnmount(afterEach)

const whole = { id: '24', txt: '24小时' }
const custom = { id: 'DIY', txt: '自定义' }
const today = dayjs().startOf('day')
/**
 * The day is put behind a zero, so only 1 to 9 give a valid date. The text has no time zone and is
 * read as local time, like the dates that the calendar formats.
 */
const may = (day: number, time = '00:00') => new Date(`2024-05-0${day}T${time}:00`)

// Today given as a range keeps its date, because only a single day becomes "今天". Two ends that
// read alike are written once, as the custom moment shows, and undefined means that the bar keeps
// its line.
test.each([
  ['one day of today', today.toDate(), whole, '今天'],
  ['today as a range', [today.toDate(), today.toDate()], whole, today.format('YYYY.MM.DD')],
  ['another day', may(1), whole, '2024.05.01'],
  ['days', [may(1), may(3)], whole, '2024.05.01 ~ 2024.05.03'],
  ['a custom period', [may(1, '08:30'), may(2, '09:00')], custom, '2024.05.01 08:30 ~ 2024.05.02 09:00'],
  ['a custom moment', [may(1, '08:30'), may(1, '08:30')], custom, '2024.05.01 08:30'],
  ['one day as a custom period', may(1), custom, undefined],
])('the bar tells %s', (_, date, shift, text) => {
  expect(barText(date, shift)).toBe(text)
})

// A single date with a custom shift is stretched to the end of its day. With other shifts both
// ends are the same moment, which is enough where only the day counts.
test('a custom period of one day lasts to its last minute', () => {
  const text = (range: Date[]) => range.map((date) => dayjs(date).format('MM-DD HH:mm'))
  expect(text(statRange({ date: may(1), workType: custom }))).toEqual(['05-01 00:00', '05-01 23:59'])
  expect(text(statRange({ date: may(1), workType: whole }))).toEqual(['05-01 00:00', '05-01 00:00'])
})

/**
 * Hands on the platform's own functions, so that a test can add answers with `on` or delay them
 * with `hold`. The creator set here is the boss whose limits are asked for when no id is given.
 */
async function signIn(role: number) {
  const platform = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  project.MU_set_create_user({ id: 1 })
  return { ...platform, project, user: useUserStore() }
}

// The site comes from a different place for each role: 101 is the selected one, 7 comes from the
// options and 9 from the yard's store. The driver has two rows because his own truck's page asks
// by plate, while elsewhere he sees the orders of the site.
test.each([
  [Role.siteBoss, '', { projectId: 101 }],
  [Role.carBoss, '', { projectId: 101, captainId: 2 }],
  [Role.driver, '', { projectId: 101 }],
  [Role.driver, 'driverProjectView', { driverId: 3, plateNumber: '粤B1' }],
  [Role.diggerDriver, '', { projectId: 7, userId: 10, diggerId: 5, getMaxOrder: 1, shift: whole }],
  [Role.wareAdmin, '', { projectId: 9, captainId: 12, type: 2 }],
])('the marks of role %i on page "%s"', async (role, page, fields) => {
  const { on } = await signIn(role)
  currentRoute.name = page
  useDriverStore().MU_set_selectedData({ car: { car_plate_number: '粤B1' } })
  useDigMachineStore().diggerInfo = { digger_id: 5 }
  useWareAdminStore().project = { project_id_FK: 9 }
  let asked: unknown
  const marked = [{ date: '2024-05-01', orderAmount: role === Role.diggerDriver ? undefined : '3' }]
  // Amounts of 0, null and undefined must leave no mark, nor may the null entry in the list break
  // the loading. The excavators' answer goes without these days, since there a listed day counts
  // whatever its amount.
  const unmarked = [0, null, undefined].map((orderAmount, i) => ({ date: `2024-05-0${i + 2}`, orderAmount }))
  for (const path of [
    '/api/count/calendarOrderCount',
    '/api/count/materialCalendarOrderCount',
    '/diggerapi/digger/diggerDateTag',
  ])
    on(path, (query) => {
      asked = query
      return { status: 0, data: [...marked, null, ...(role === Role.diggerDriver ? [] : unmarked)] }
    })

  const marks = await loadMarks({ hasProjectId: true, projectId: 7, inOut: 2 }, [may(1), may(3)])
  expect(Object.keys(marks)).toEqual(['2024/05/01'])
  expect(asked).toMatchObject({ ...fields, roleId: role, startDate: '2024-05-01', endDate: '2024-05-03' })
})

/** A page with the bar, for an administrator whose boss limits him. */
async function open(authority: object) {
  const platform = await signIn(Role.siteAdmin)
  // Both answers must be in place before the bar is mounted, because it asks for the limits as it
  // appears.
  platform.on('/api/user/getConfig', () => ({ status: 0, data: { authority } }))
  platform.on('/api/user/getSpecialUser', () => ({ status: 0, data: { ids: ['4'] } }))
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: { render: () => h(WorkTypeCalendarBar, { ref: 'bar' }) } }],
  })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] } })
  await flushPromises()
  return { ...platform, bar: page.findComponent(WorkTypeCalendarBar) }
}

// A limit of "7" leads to the midnight seven days before today, and an empty one to 30 days. A
// limit for changes alone leaves the first day at the empty string that the reset wrote.
test.each([
  ['for some days', { limitSeeData: true, limitTime: '7' }, 7],
  ['without saying how long', { limitSeeData: true, limitTime: '' }, 30],
  ['for changes only', { limitModify: true, limitModifyTime: 3 }, undefined],
])('a boss limits what an administrator sees: %s', async (_, authority, days) => {
  const { project, user } = await open(authority)
  const first = days && today.subtract(days, 'day').toDate()
  expect(project.calendar_min_date).toEqual(first ?? '')
  expect([user.hiddentModifyBtn, user.limitModifyTime]).toEqual(days ? [false, 0] : [true, 3])
})

// The answer for boss 1 is held back while boss 2, who sets no limits, is asked. When it comes at
// last, a newer call has been made, so it may not write its first day into the store.
test('an answer about the boss of another site changes nothing', async () => {
  const { bar, hold, on, project } = await open({ limitSeeData: 1, limitTime: 7 })
  const answer = hold('/api/user/getSpecialUser')
  const first = bar.vm.setCalendarMaxMinDate(1)
  on('/api/user/getConfig', () => ({ status: 0, data: {} }))
  await bar.vm.setCalendarMaxMinDate(2)
  answer()
  // Waiting for the first call lets its late answer run to the end. Without this the check could
  // pass merely because nothing had arrived yet.
  await first
  expect(project.calendar_min_date).toBe('')
})

// The two limits are asked for side by side, so the failed request for the visible days must not
// undo the one for changes. As no time is given for changes, 30 is expected.
test('the limit for changes holds although the other one is unknown', async () => {
  const { bar, on, user } = await open({ limitSeeData: 1, limitModify: 1 })
  on('/api/user/getSpecialUser', (query) => {
    const isKnown = (query as { type: number }).type === 5
    return isKnown ? { status: 0, data: { ids: [4] } } : { status: -1 }
  })
  await bar.vm.setCalendarMaxMinDate(1)
  expect([user.hiddentModifyBtn, user.limitModifyTime]).toEqual([true, 30])
})
