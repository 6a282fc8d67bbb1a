/*
 * Tests the yard panels from plain functions up to mounted components: trucks grouped by plate,
 * the choice of a picture, held orders, days loaded one by one and the heading of the counts.
 * atYard prepares a boss with a chosen yard and returns the simulated platform together with
 * useYardDays, so that a test can delay or replace the answers.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { useCommonStore } from '@/store/common'
import { useWareAdminStore } from '@/store/wareAdmin'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { allPhotosOf } from '../orders/yardOrder'
import ScanCollapseItem from './ScanCollapseItem.vue'
import ScanOrderData from './ScanOrderData.vue'
import { formatBillsList } from './trucks'
import { useYardDays } from './useYardDays'

test('the first order of a plate stands for all of them', () => {
  // The index is the id, so the expected id 0 shows that the first A was kept while all three were
  // counted.
  const orders = ['A', 'B', 'A', 'A'].map((car_plate_number, id) => ({ id, car_plate_number }))
  expect(formatBillsList(orders)).toEqual([
    { id: 0, car_plate_number: 'A', total: 3 },
    { id: 1, car_plate_number: 'B', total: 1 },
  ])
})

// Broken JSON, a bare text and null hold no groups and so no photo. A group that is null or empty
// is passed over for the next one.
test.each([
  ['{"in":["a/1.png"],"extraImgPath":[]}', 'a/1.png'],
  [{ in: null, out: [], extraImgPath: ['a/2.png'] }, 'a/2.png'],
  ['{"in":', undefined],
  ['"a/1.png"', undefined],
  [null, undefined],
])('the first photo of %o is %s', (img, path) => {
  expect(allPhotosOf({ img })[0]).toBe(path)
})

test('orders that the phone holds are summed up, with the phone’s pictures', () => {
  simulate()
  const data = [
    { id: 1, total: 2, isupload: 0, in_img_path: 'in', out_img_path: 'out' },
    { id: 2, total: 1, isupload: 0, in_img_path: 'in' },
  ]
  // The image paths of the rows are keys of this record. The first row has both paths and shows
  // the out picture; the totals 2 and 1 make 3车.
  const imgBox = { in: 'data:in', out: 'data:out' }
  const list = mount(ScanCollapseItem, { props: { data, direction: 'in', imgBox } })
  expect(list.text()).toContain('待上传：3车')
  expect(list.findAll('img').map((img) => img.attributes('src'))).toEqual(['data:out', 'data:in'])
})

function atYard() {
  const platform = simulate({ role: Role.wareBoss })
  // Has to happen before a restart, because the project's id is read when a day is requested.
  useWareAdminStore().MU_Ware_set_selected_project({ project_id_FK: 601 })
  return { ...platform, ...useYardDays() }
}

test('a late day of in orders changes nothing under the out orders', async () => {
  const { hold, days, restart } = atYard()
  // Keeps the in answer back until release, so that it arrives after the list has turned to out
  // orders.
  const release = hold('/api/inOrder/getOrderByday')
  const first = restart('in')
  await flushPromises()
  expect(await restart('out')).toBe(true)
  release()
  // Waits until the late restart has settled; otherwise the rows could be checked before it had a
  // chance to disturb them.
  await first
  await days.loadNext()
  expect(days.rows.value.map(({ direction }) => direction)).toEqual(['out', 'out'])
  expect(days.state.value).toBe('idle')
})

test('a day that names no next one ends the list unseen', async () => {
  const { on, days, restart } = atYard()
  // There is a date and a list but no nextDateTime, so getCarList returns an empty result and the
  // day is not shown.
  on('/api/inOrder/getOrderByday', () => ({ status: 0, data: { date: '2026-03-05', list: [{ id: 1 }] } }))
  await restart('in')
  expect(days.isEmpty.value).toBe(true)
})

test('the counts name their shift, also after another one was chosen for the report', async () => {
  atYard()
  const { MU_set_workType } = useCommonStore()
  const counts = mount(ScanOrderData, { props: { delay: 0 }, global: { stubs: ['RouterLink'] } })
  // With false the heading is read without counting again. This shows that choosing a shift leaves
  // it alone until the next datainit.
  const title = async (isCounted = true) => {
    if (isCounted) await counts.vm.datainit([new Date(), new Date()])
    return counts.get('h2').text()
  }
  expect(await title()).toBe('工单数据统计')
  MU_set_workType({ id: 'night', txt: '晚班' })
  expect(await title(false)).toBe('工单数据统计')
  expect(await title()).toBe('工单数据统计（晚班）')
})
