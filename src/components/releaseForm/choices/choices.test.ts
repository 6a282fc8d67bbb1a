/*
 * Runs the choice fields of the release form against a simulated server and checks what ends up in
 * the order. Each test opens only the fields that it needs, presses buttons by their text, and
 * then compares the marked buttons with `orderInfo`. Choices set directly through the store stand
 * for remembered ones, while pressed ones count as made by hand. Corrections run in watchers, so
 * the tests flush promises before they look.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ScanInSource from './ScanInSource.vue'
import ScanOutCarStatus from '@/components/releaseForm/measures/ScanOutCarStatus.vue'
import ScanOutDigger from './ScanOutDigger.vue'
import ScanOutDiyContent from './ScanOutDiyContent.vue'
import ScanOutMotorcade from './ScanOutMotorcade.vue'
import ScanOutSoilType from './ScanOutSoilType.vue'
import ScanOutSoilWay from './ScanOutSoilWay.vue'
import { first, openFields, screen, second, toast } from '@/components/releaseForm/testForm'

const fields = [ScanOutSoilType, ScanOutSoilWay, ScanOutDiyContent, ScanOutDigger]
/**
 * An id that isn't in the site's lists.
 */
const dropped = { id: 99, title: '已删除' }

test('a remembered choice is released only if the site still offers it', async () => {
  const { order, chosen } = await openFields(simulate({ role: Role.siteAdmin }), fields)
  order.MU_set_order_mucktype(dropped)
  order.MU_set_order_muckplace({ ...dropped, title: '旧码头' })
  order.MU_set_order_customizedId(dropped)
  order.MU_set_order_digger({ id: 99, name: '已删除' })
  await flushPromises()
  // Only the dumping place has a fallback that is a choice itself; the other three fields end up
  // with nothing marked.
  expect(chosen()).toEqual(['自倒'])
  await vi.waitFor(() => expect(toast()).toBe('旧码头已删除，已改为自倒'))
  expect(order.orderInfo).toMatchObject({
    ...{ mucktypeId: 0, mucktype: '', muckplaceId: 0, isAssign: 0 },
    ...{ customizedId: '0', customizedTitle: '', diggerId: 0, diggerName: '' },
  })

  // The ids are texts here, though the lists may hold numbers: they must match all the same.
  order.MU_set_order_mucktype({ id: '1', title: '黄土' })
  order.MU_set_order_muckplace({ id: '11', title: '东湖渣土场' })
  await flushPromises()
  expect(chosen()).toEqual(['黄土', '内 东湖渣土场'])
  expect(order.orderInfo.muckplace_related).toEqual({ type: 1, create_site: '', address: '' })
})

test('a list that is loaded again takes neither the choice of the user nor his price', async () => {
  const { order, project, press, scan } = await openFields(simulate({ role: Role.siteAdmin }), fields)
  await press('淤泥')
  order.MU_set_order_price('88')
  // The new lists lack 淤泥, which was pressed. A correction would set the type to 0 and ask for a
  // new price, which would overwrite the 88.
  project.MU_set_project_mucktype([{ id: 1, title: '黄土' }])
  project.MU_set_project_muckplcae([{ id: 12, title: '盐田码头' }])
  await flushPromises()
  expect(order.orderInfo).toMatchObject({ mucktypeId: 2, price: '88' })

  // With the next truck the choice no longer counts as made by hand. The same type 2 is now looked
  // up in the reloaded list, which has only 黄土, and is cleared.
  scan(second)
  order.MU_set_order_mucktype({ id: 2, title: '淤泥' })
  await flushPromises()
  expect(order.orderInfo.mucktypeId).toBe(0)
})

test('a hidden form leaves the order of another page alone', async () => {
  const { order, router } = await openFields(simulate({ role: Role.siteAdmin }), fields)
  await router.push('/other')
  // Type 99 isn't on the site's list, so a form that still followed the order would reset it to 0.
  order.MU_set_order_update({
    id: 5,
    order_sn: 'A',
    car_plate_number: first,
    mucktype_id_FK: 99,
    mucktype: '旧',
  })
  await flushPromises()
  expect(order.orderInfo).toMatchObject({ mucktypeId: 99, mucktype: '旧' })
})

test('without "自倒" a place must be chosen', async () => {
  // This setting takes "自倒" off the list, so there is nothing to fall back on and the field starts
  // unmarked.
  const { press, chosen, order } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutSoilWay], {
    in_out: { SelfDump: 1 },
  })
  expect(chosen()).toEqual([])
  await press('外 盐田码头')
  expect(order.orderInfo).toMatchObject({ muckplaceId: 12, muckplace: '盐田码头', isAssign: 1 })
})

test('another tap takes the state of the hopper back', async () => {
  const { press, chosen, order } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutCarStatus])
  await press('未装满')
  expect([chosen(), order.orderInfo.carhopperstatus]).toEqual([['未装满'], 2])
  await press('未装满')
  expect([chosen(), order.orderInfo.carhopperstatus]).toEqual([[], 0])
})

test('what is added to a list is cleaned, offered, and not chosen', async () => {
  const { press, type, on, order, project } = await openFields(simulate({ role: Role.siteAdmin }), [
    ScanOutSoilType,
  ])
  order.MU_set_order_mucktype({ id: 1, title: '黄土' })
  await press('添加土类型', '确认')
  await vi.waitFor(() => expect(toast()).toBe('土类型不能为空'))

  // The first request is refused. The second "确认" comes without typing again, so the dialog must
  // stay open and keep its text.
  on('/api/mucktype/add', () => ({ status: -1, errmsg: '名称不合法' }))
  // Quotes, blanks and the emoji are dropped, which leaves 湿土.
  await type('请输入土类型', ' "湿"土😀 ')
  await press('确认')
  await vi.waitFor(() => expect(toast()).toBe('名称不合法'))

  on('/api/mucktype/add', (_params, usual) => usual())
  await press('确认')
  await vi.waitFor(() => expect(project.Selected.muckTypeList.map(({ title }) => title)).toContain('湿土'))
  expect(order.orderInfo.mucktypeId).toBe(0)
})

test('a new dumping place has its own location and kind', async () => {
  const { press, type, on, calls } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutSoilWay])
  on('selectAddress', () => ({
    status: '0',
    data: [
      {
        province: '上海市',
        city: '上海市',
        area: '宝山区',
        township: '',
        address: '长江路',
        longitude: 1,
        latitude: 2,
      },
    ],
  }))
  await press('添加倒土方式')
  // The name of the built-in choice is refused before a place can be added under it.
  await type('请输入渣土场名称', '自倒')
  await press('确定')
  await vi.waitFor(() => expect(toast()).toBe('自倒不能添加为渣土场'))

  await type('请输入渣土场名称', '甲')
  const location = document.querySelector<HTMLTextAreaElement>('[placeholder=点击选择定位地址]')!
  location.click()
  await vi.waitFor(() => expect(location.value).toBe('上海市宝山区长江路'))
  await press('内运')
  // The button is looked up once and clicked twice in a row. The second click must not send
  // another request: `added()` counts two in all, one for each place.
  const confirm = screen.get('footer .van-button--primary')
  await confirm.trigger('click')
  await confirm.trigger('click')
  await vi.waitFor(() => expect(calls('/api/muckplace/list')).toHaveLength(1))
  await press('添加倒土方式')
  await type('请输入渣土场名称', '乙')
  await press('确定')
  const added = () => calls('/api/muckplace/add').map(({ params }) => params)
  await vi.waitFor(() => expect(added()).toHaveLength(2))
  // The second place is typed without a location or kind, so it must show the defaults and nothing
  // left over from the first.
  expect(added()).toMatchObject([
    { title: '甲', address: '上海市宝山区长江路', lng: '1', lat: '2', type: '1', isSite: 1, isBind: 1 },
    { title: '乙', address: '', type: '0' },
  ])
  // `toMatchObject` ignores extra keys, so a leftover longitude needs its own check.
  expect(added()[1]).not.toHaveProperty('lng')
})

test('a fleet that nobody knows yet can be added where the site allows it', async () => {
  const { press, type, project, order } = await openFields(
    simulate({ role: Role.siteAdmin }),
    [ScanOutMotorcade],
    {
      in_out: { add_motorcade: 1 },
    },
  )
  await press('车队名称点击选择车队')
  await type('请输入车队名称', ' 新 车队')
  // The blanks in the typed name are gone in the button's text.
  await press('新车队点击新增')
  await vi.waitFor(() => expect(project.motorcadeList.map(({ title }) => title)).toContain('新车队'))
  // Adding the fleet only puts it on the list; it takes another press to choose it.
  expect(order.orderInfo.carCompanyTitle).toBe('')
  await press('新车队')
  expect(order.orderInfo.carCompanyTitle).toBe('新车队')
})

test('each entering truck brings something else, which stays when the user comes back to it', async () => {
  const inMuckPlaceList = [{ id: 31, title: '梅林隧道' }]
  // With `entry` the muck type goes into the order's `in_` fields, apart from the type that the
  // truck takes away.
  const EntryMuckType = () => h(ScanOutSoilType, { entry: true })
  const { press, order, scan, chosen, router } = await openFields(
    simulate({ role: Role.siteAdmin }),
    [ScanInSource, EntryMuckType],
    { site: { inMuckPlaceList } },
  )
  await press('梅林隧道', '淤泥')
  // Leaving the form and coming back with the same truck keeps both choices; only the scan of
  // another truck below clears them.
  await router.push('/other')
  await router.push('/siteAdmin/scanOut')
  await flushPromises()
  expect(chosen()).toEqual(['梅林隧道', '淤泥'])
  expect(order.orderInfo).toMatchObject({ in_muckplaceId: 31, in_isAssign: 1, in_mucktype: '淤泥' })
  scan(second)
  await flushPromises()
  expect([chosen(), order.orderInfo.in_isAssign, order.orderInfo.in_mucktype]).toEqual([[], 0, ''])
})
