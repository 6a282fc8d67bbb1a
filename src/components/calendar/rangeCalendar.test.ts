/*
 * Checks which endpoint and fields the date bar uses for a role and a page, and how the range
 * calendar loads its days and reports a choice. `serveDays` signs in, answers one path and returns
 * the list of queries that reach it. `open` mounts the calendar behind a router, because the query
 * of the address changes what is asked.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useOilStore } from '@/store/oil'
import { usePlaceStore } from '@/store/place'
import { useUserStore } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { loadBarMarks } from './bars/barMarks'
import CustomCalendar from './CustomCalendar.vue'
import MarkedCalendar from './MarkedCalendar.vue'

enableAutoUnmount(afterEach)

/**
 * Gives local midnight, so `daysAgo(0)` is the same day as `new Date()` but not the same moment.
 */
const daysAgo = (days: number) => dayjs().startOf('day').subtract(days, 'day').toDate()

/** Gives what the path has been asked. */
async function serveDays(role: Role, path: string) {
  const { on } = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  useDigMachineStore().diggerInfo = { digger_id: 5 }
  // The list is handed out empty and filled by the handler, so a test reads it after the requests
  // have been made.
  const asked: unknown[] = []
  on(path, (query) => {
    asked.push(query)
    // There are no orders but a stock of 3, so outside the excavator roles the day is marked only
    // because the stock count steps in.
    return { status: 0, data: [{ date: '2024-05-01', orderAmount: 0, stockAmount: 3 }] }
  })
  return asked
}

// The fuel model decides between two endpoints for the same question, for stock as well as for
// orders. An excavator driver sends machine 5 from the machine store, his boss machine 7 from the
// boss's own store.
test.each([
  [Role.oilBoss, '/oilBoss/oilStock', 0, '/oilapi/oilorder/calendarStock', { oilId: 6, type: '2' }],
  [Role.oilBoss, '/oilBoss/oldOilStock', 1, '/oilapi/OilCount/calendarStockCount', { oilId: 6 }],
  [Role.oilAdmin, '/', 0, '/oilapi/oilorder/getCalendarOrder', { oilId: 6 }],
  [Role.oilAdmin, '/', 1, '/oilapi/OilCount/calendarOrderCount', { oilId: 6 }],
  [Role.placeAdmin, '/', 0, '/api/count/muckplaceCalendarOrderCount', { muckplace_id: 8 }],
  [Role.diggerDriver, '/', 0, '/diggerapi/digger/diggerDateTag', { diggerId: 5 }],
  [Role.diggerBoss, '/', 0, '/diggerapi/digger/diggerDateTag', { diggerId: 7 }],
])('the bar of role %i on %s, fuel model %i, asks %s', async (role, page, model, path, fields) => {
  const asked = await serveDays(role, path)
  currentRoute.path = page
  useOilStore().$patch({ selectedOil: { id: 6 }, switch_new_old_oil: model })
  usePlaceStore().project = { id: 8 }
  useDiggerBossStore().diggerInfo = { id: 7 }

  const marks = await loadBarMarks([daysAgo(9), daysAgo(0)], { '2024/04/01': 1 }, {})
  // Matching against a list of one also proves that the path was asked exactly once.
  expect(asked).toMatchObject([fields])
  // The earlier mark of 1 April survives on an ordinary page. A fuel stock page shows only what it
  // has just loaded.
  expect(Object.keys(marks)).toEqual(page === '/' ? ['2024/04/01', '2024/05/01'] : ['2024/05/01'])
})

async function open(address: string, props: object) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push(address)
  const calendar = mount(CustomCalendar, { props, global: { plugins: [router] } })
  await flushPromises()
  return calendar
}

test.each([
  ['/', 5],
  ['/?type=loadingManagement', ''],
])(
  'an excavator driver on %s sees the days of machine "%s", anew for another site',
  async (address, diggerId) => {
    const asked = await serveDays(Role.diggerDriver, '/diggerapi/digger/diggerDateTagNew')
    const calendar = await open(address, { isLoading: true, status: 2, projectId: 1 })
    await calendar.setProps({ projectId: 2 })
    await flushPromises()
    // The first query comes from mounting and the second from the new `projectId`. On the loading
    // page the machine is left empty although the driver has one.
    expect(asked).toMatchObject([1, 2].map((projectId) => ({ projectId, diggerId, status: 2 })))
  },
)

test.each([true, false])(
  'days that equal a quick range count as that range, buttons: %s',
  async (showWorkType) => {
    const asked = await serveDays(Role.siteBoss, '/api/count/calendarOrderCount')
    // Both ranges cover the same seven days, today included, so the days alone can't tell them
    // apart. Their index serves as the id.
    const [week, sevenDays] = ['本周', '近7天'].map((txt, id) => ({
      id,
      txt,
      time: [daysAgo(6), new Date()],
    }))
    const choices: unknown[] = []
    const onOnConfirm = (choice: unknown) => choices.push(choice)
    const calendar = await open('/', {
      request: false,
      showWorkType,
      typeList: [week, sevenDays],
      currents: week,
      onOnConfirm,
    })

    const { vm } = calendar.findComponent(MarkedCalendar)
    const other = [daysAgo(5), daysAgo(0)]
    // This confirms without a selection before it, so the current range is still reported although
    // the days differ.
    vm.$emit('confirm', other)
    for (const days of [other, [daysAgo(6), daysAgo(0)]]) {
      vm.$emit('select', days)
      vm.$emit('confirm', days)
    }
    // Once days are selected, the range is worked out from them: six days match none and give an
    // empty string. The seven days are reported with the times of the quick range itself, whose
    // end is the present moment and not the midnight that was selected.
    expect(choices).toEqual([
      { date: other, workType: week },
      { date: other, workType: '' },
      { date: sevenDays.time, workType: sevenDays },
    ])
    // With `request` off the calendar must not ask for marks, whatever is selected or confirmed.
    expect(asked).toEqual([])
  },
)
