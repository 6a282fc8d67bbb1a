/*
 * Tests how a truck boss deletes trucks and groups, is told that a plate is taken, and adds a
 * truck. The first tests start a question, press its confirm button in the document and then look
 * at the requests that reached the simulated platform. The last one mounts the sheet for adding a
 * truck and settles the saving by hand, to control when its answer arrives.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import AddPlatename from '@/components/plates/editors/AddPlatename.vue'
import { dropQuestion } from '@/components/sheets/question'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import AddCar from './AddCar.vue'
import GroupChoice from './GroupChoice.vue'
import { deleteCar, deleteGroup, tellTaken } from './questions'

afterEach(dropQuestion)

// The dialog of the test before may still be fading.
const newest = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].pop()!

/**
 * The first flush lets the dialog appear before its button is looked up; the second lets the code
 * behind the click go on.
 */
async function confirm() {
  await flushPromises()
  newest('.van-dialog__confirm').click()
  await flushPromises()
}

// The id comes from `group_related`, then from `group`, then from the truck's own field. A group
// without an id, as in the last row, must fall through.
test.each([
  [{ group_related: { id: 7 }, group: { id: 8 }, car_group_id_FK: 9 }, 7],
  [{ group: { id: 8 }, car_group_id_FK: 9 }, 8],
  [{ group: { car_group_name: '一组' }, car_group_id_FK: 9 }, 9],
])('a truck with %o is deleted from group %i', async (group, car_group_id_FK) => {
  const { calls } = simulate({ role: Role.carBoss })
  const reload = vi.fn()
  // Not awaited, because it waits for the click that `confirm` makes next.
  void deleteCar({ car_plate_number: '粤B2K956', ...group }, reload)
  await confirm()
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce())
  expect(calls('/truckapi/truck/deleteCarNew')).toMatchObject([{ params: { car_group_id_FK } }])
})

test.each([
  ['has drivers at work', undefined, '该车组中还有2辆车有司机驾驶'],
  ["can't be checked", { status: -1, errmsg: '查询失败' }, '删除车组后'],
])('a group that %s is not deleted at the first confirmation', async (_, reply, text) => {
  const { calls, on } = simulate({ role: Role.carBoss })
  on('/truckapi/truck/carGroupWorkStatus', () => reply)
  // A single confirmation leads to a second dialog with a stronger warning, or one that holds when
  // the check failed. The deletion may not be sent before that one is answered.
  void deleteGroup({ text: '白班一组', value: 1 }, () => {})
  await confirm()
  await vi.waitFor(() => expect(newest('.van-dialog').textContent).toContain(text))
  expect(calls('/truckapi/truck/deleteCarGroupNew')).toEqual([])
})

test('a boss without a mobile is not called', async () => {
  const { calls } = simulate({ role: Role.carBoss })
  // The promise is kept and awaited after the click, as it settles only once the dialog is closed.
  const answered = tellTaken('粤B88888', { status: -7, data: { username: '冯军', mobile: '' } })
  await confirm()
  expect(await answered).toBe(true)
  expect(calls('call')).toEqual([])
})

test('the answer to one truck leaves the sheet open in which the next plate is typed', async () => {
  simulate({ role: Role.carBoss })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  // Replaced by the promise's own resolver when the sheet calls `save`, so the test decides when
  // the saving ends.
  let answer = () => {}
  const save = () => new Promise<void>((resolve) => (answer = resolve))
  const sheet = mount(AddCar, {
    props: { show: true, fleetlist: [{ text: '白班一组', value: 1 }], save, reload: () => {} },
    global: { plugins: [router] },
  })
  await flushPromises()
  // The child components' events stand for the user's choice of a group and the typing of a plate.
  sheet.getComponent(GroupChoice).vm.$emit('update:modelValue', 1)
  sheet.getComponent(AddPlatename).vm.$emit('plateConfirm', '粤B2K956')
  // Closing and reopening while the saving is pending makes the later answer belong to the earlier
  // opening of the sheet.
  await sheet.setProps({ show: false })
  await sheet.setProps({ show: true })
  answer()
  await flushPromises()
  // The late answer must not ask the parent to close the sheet, and the plate editor must be free
  // for the next truck.
  expect(sheet.emitted('update:show')).toBeUndefined()
  expect(sheet.getComponent(AddPlatename).props('sending')).toBe(false)
})
