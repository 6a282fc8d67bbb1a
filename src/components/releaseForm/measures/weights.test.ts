/*
 * Runs the weight and hopper size fields against a simulated platform and checks what reaches the
 * order, the project store and the page. The tests replace single server answers with `on` or
 * delay them with `hold`, then scan the second truck to start a fresh lookup. Because answers
 * arrive asynchronously, each check follows a flush or a `waitFor`. The weight tests cover the
 * tare and the price that follows from it; the last two cover sizes added to the site and sizes
 * meant for one truck.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ScanOutCarSize from './ScanOutCarSize.vue'
import ScanOutCarSizeTow from './ScanOutCarSizeTow.vue'
import ScanOutWeight from './ScanOutWeight.vue'
import { openFields, second, toast } from '@/components/releaseForm/testForm'

const driverForm = '/siteCarDriver/scanOut'
/**
 * The rule holds its sites as JSON text with the id as a string, yet it must match the selected
 * site, whose id is the number 101.
 */
const bound = { bindPiZhong: 1, siteIds: '["101"]' }

test.each([
  ['not bound', {}, [{ weight: 15.2 }], { weight: '9.5', isFixed: false, isMissing: false }],
  ['bound elsewhere', { ...bound, siteIds: '[7]' }, [{ weight: 15.2 }], { weight: '9.5', isFixed: false }],
  ['bound', bound, [{ weight: 15.2 }, { weight: 3 }], { weight: '15.2', isFixed: true, isMissing: false }],
  ['bound, but unknown', bound, [], { weight: '9.5', isFixed: true, isMissing: true }],
  ['not given', bound, [{ hopper: '18' }], { weight: '9.5', isFixed: true, isMissing: true }],
  ['free where unknown', { ...bound, modifybindPiZhong: 1 }, [], { isFixed: false, isMissing: true }],
])('a tare that is %s', async (_name, rule, tares, expected) => {
  const { page, order, project, on, scan } = await openFields(simulate({ role: Role.siteAdmin }), [
    ScanOutWeight,
  ])
  on('/api/user/getConfig', () => ({ status: 0, data: rule }))
  on('/api/car/getCarHopper', () => ({ status: 0, data: tares }))
  scan(second)
  // Typed while the lookup is still under way, so a known tare has something to replace.
  order.setOrderCarTons({ type: 'in', data: '9.5' })
  await flushPromises()
  const { autoFillInWeight: isFixed, bindPizhong: isMissing } = project
  expect({ weight: order.orderInfo.in_weight, isFixed, isMissing }).toMatchObject(expected)
  const input = page.findAll('input')[1].element
  expect([input.disabled, input.placeholder]).toEqual([isFixed, isMissing ? '未配置皮重' : '进场车重'])
})

// The path is part of the error text, so a toast from one run can't satisfy the other.
test.each(['/siteAdmin/scanOut', driverForm])(
  '%s says that the tare could not be read, and the weight can be typed',
  async (path) => {
    const platform = simulate({ role: Role.siteAdmin })
    const { on, scan, order, type } = await openFields(platform, [ScanOutWeight], { path })
    on('/api/user/getConfig', () => ({ status: 0, data: bound }))
    on('/api/car/getCarHopper', () => ({ status: -1, errmsg: `${path}：皮重读取失败` }))
    scan(second)
    await vi.waitFor(() => expect(toast()).toBe(`${path}：皮重读取失败`))
    await type('进场车重', '12.5')
    expect(order.orderInfo.in_weight).toBe('12.5')
  },
)

test('"刷新配置" keeps the weight of the entry where no tare is known', async () => {
  const { on, scan, order, press } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutWeight])
  on('/api/user/getConfig', () => ({ status: 0, data: bound }))
  const find = vi.fn(() => ({ status: 0, data: [] }))
  on('/api/car/getCarHopper', find)
  scan(second)
  order.setOrderCarTons({ type: 'in', data: '12.5' })
  await press('刷新配置')
  // The first request comes from the scan, the second from the button.
  await vi.waitFor(() => expect(find).toHaveBeenCalledTimes(2))
  expect(order.orderInfo.in_weight).toBe('12.5')
})

test('a tare that comes late is not put onto the next truck', async () => {
  const { order, on, scan } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutWeight], {
    path: driverForm,
  })
  on('/api/user/getConfig', () => ({ status: 0, data: bound }))
  const answers: ((reply: object) => void)[] = []
  const ask = vi.fn(() => new Promise((resolve) => answers.push(resolve)))
  on('/api/car/getCarHopper', ask)
  scan(second)
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  scan('粤BDK3072')
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  // A driver's request names the creator kept in the project store, 8, and not the selected site's
  // own, 9. The driverOutId comes from the form family.
  expect(ask).toHaveBeenLastCalledWith(
    expect.objectContaining({ bossId: 8, carPlate: '粤BDK3072', driverOutId: 4 }),
    expect.anything(),
  )
  // The answers come in reverse order: the current truck gets its 12 first, and the 15 of the
  // truck before must then be dropped.
  answers[1]({ status: 0, data: [{ weight: 12 }] })
  await flushPromises()
  answers[0]({ status: 0, data: [{ weight: 15 }] })
  await flushPromises()
  expect(order.orderInfo.in_weight).toBe('12')
})

test('the price of a load in tons follows its weights, also those of a scale', async () => {
  const { page, order, type } = await openFields(simulate({ role: Role.siteAdmin }), [ScanOutCarSizeTow], {
    in_out: { priceTonsChecked: ['2'] },
  })
  expect(order.orderInfo.unitType).toBe(2)
  // Unit type 2 counts by the ton, here at 10 for each.
  order.MU_Site_orderPriceList({ 2: { 自倒: { '': { price: 10 } } } })
  await type('进场车重', '12.50')
  await type('出场车重', '650')
  // 12.50 loses its trailing zero and 650 is cut to 500, so the price is (500 - 12.5) x 10 = 4875.
  expect(order.orderInfo).toMatchObject({ in_weight: '12.5', out_weight: '500', price: 4875 })
  // A scale sets the weight as a number and not through the input. The net weight is 20.5 - 12.5 =
  // 8, which costs 80.
  order.SET_ORDER_TONS({ type: 'out', data: 20.5 })
  await flushPromises()
  expect(order.orderInfo.price).toBe(80)
  expect(page.text()).toContain('净重:8.00吨')
})

test('the price also follows a tare that comes while the form is hidden, unless it was typed', async () => {
  const { order, on, hold, scan, router } = await openFields(
    simulate({ role: Role.siteAdmin }),
    [ScanOutCarSizeTow],
    { in_out: { priceTonsChecked: ['2'] } },
  )
  order.MU_Site_orderPriceList({ 2: { 自倒: { '': { price: 10 } } } })
  on('/api/user/getConfig', () => ({ status: 0, data: bound }))
  // Without an entry weight the load costs 30 x 10 = 300. The tare of 15.2 then brings it to 14.8
  // x 10 = 148, but a typed 88 stays as it is.
  for (const [typed, price] of [
    [undefined, 148],
    ['88', '88'],
  ]) {
    const answer = hold('/api/car/getCarHopper')
    scan(second)
    await flushPromises()
    order.setOrderCarTons({ type: 'out', data: 30 })
    await flushPromises()
    expect(order.orderInfo.price).toBe(300)
    if (typed) order.MU_set_order_price(typed)
    // The form is kept alive on the other page, so its price must still react to the held answer
    // there.
    await router.push('/other')
    answer()
    await vi.waitFor(() => expect(order.orderInfo.in_weight).toBe('15.2'))
    expect(order.orderInfo.price).toBe(price)
    await router.push('/siteAdmin/scanOut')
  }
})

test('a hopper size is added to the site only when the server has taken it', async () => {
  const { press, type, on, project, order, chosen } = await openFields(simulate({ role: Role.siteAdmin }), [
    ScanOutCarSizeTow,
  ])
  const sizes = () => project.Selected.projectConfig.in_out.carhopperList
  await press('18 方', '添加')
  // The checks compare numbers, not text: 18.0 is refused as a double of the 18 that is listed
  // already.
  for (const [text, message] of [
    ['大', '请输入数字'],
    ['0.5', '新增车斗大小范围为1到100方'],
    ['18.0', '该车斗大小已存在，请重新添加'],
  ]) {
    await type('请输入车斗大小', text)
    await press('确认')
    await vi.waitFor(() => expect(toast()).toBe(message))
  }
  // This reply has no words of its own, so the general failure message is shown.
  on('/api/projectConfig/set', () => ({ status: -1 }))
  await type('请输入车斗大小', '15.50')
  await press('确认')
  await vi.waitFor(() => expect(toast()).toBe('操作失败'))
  expect(sizes()).not.toContain('15.5')

  on('/api/projectConfig/set', () => ({ status: 0 }))
  // Nothing is typed again: after the failure the dialog is still open with its text, and the same
  // size can be sent once more.
  await press('确认')
  await vi.waitFor(() => expect(toast()).toBe('操作成功'))
  expect(sizes()).toContain('15.5')
  // Adding a size doesn't choose it; the truck keeps the 18 picked at the start.
  expect([chosen(), order.orderInfo.carhopper]).toEqual([['18 方'], '18'])
})

test('any other hopper size is for this truck alone', async () => {
  const { press, type, order, chosen, scan, page } = await openFields(simulate({ role: Role.siteAdmin }), [
    ScanOutCarSize,
  ])
  await press('其它')
  // On an iPhone the field keeps the focus, whatever is tapped next.
  for (const [text, stored] of [
    ['18', '18'],
    ['18.5', '18.5'],
    ['', '0'],
  ]) {
    // Sets the value without leaving the field, so each keystroke must reach the order by itself.
    // Even 18, a listed size, stays under the free choice here, and an empty field is stored as 0.
    await page.get('[placeholder=输入数值]').setValue(text)
    expect([chosen(), order.orderInfo.carhopper]).toEqual([['其它'], stored])
  }
  // From here on the field is left after typing, which tidies the value: 15.50 becomes 15.5, and
  // 0.5 is refused in favour of the last good size.
  await type('输入数值', '15.50')
  expect([chosen(), order.orderInfo.carhopper]).toEqual([['其它'], '15.5'])
  await type('输入数值', '0.5')
  expect([toast(), order.orderInfo.carhopper]).toEqual(['新增车斗大小范围为1到100方', '15.5'])
  // On leaving the field, a size that the site lists moves the choice to its own button.
  await type('输入数值', '18')
  expect([chosen(), order.orderInfo.carhopper]).toEqual([['18 方'], '18'])
  scan(second)
  await flushPromises()
  expect(chosen()).toEqual([])
})
