/*
 * Tests the weighing forms, from the cleaning of a typed number to the order that reaches the
 * phone. The tables at the top call cleanMeasure and firstFault directly, and one test mounts the
 * number field alone. The others open a small station with a memory router, where `simulate`
 * answers for the server and the phone and `calls` tells what was sent. Tests about a slow phone
 * use fake timers, so they move the clock by hand.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useWareAdminStore } from '@/store/wareAdmin'
import { newWeighing, type Weighing } from '@/store/wareAdmin/weighing'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { cleanMeasure } from './measure'
import MeasureInput from './MeasureInput.vue'
import { firstFault } from './weighingChecks'
import WeighingPage from './WeighingPage.vue'
import { weighings } from './weighings'

enableAutoUnmount(afterEach)
// Without this a test that follows one with fake timers would wait on a clock that nobody moves.
afterEach(() => void vi.useRealTimers())

// '12.345' is cut, not rounded. '1234.567' lies above 999.99 and keeps its first three characters,
// while 999.99 itself still passes.
test.each([
  ['012', '12'],
  ['12.345', '12.34'],
  ['1234.567', '123'],
  ['1000', '100'],
  ['999.99', '999.99'],
  ['1.2.3', '1.2'],
  ['12吨5', '12'],
  ['abc', ''],
  ['0', '0'],
])('of "%s" an order keeps "%s"', (typed, kept) => expect(cleanMeasure(typed)).toBe(kept))

test('12.05 can be typed key by key, and a reading of the scale replaces it', async () => {
  // Hands each update back as a prop, as a parent with v-model would. `field` can be named before
  // it is assigned, because the handler runs only on a later update.
  const onUpdate = (modelValue: unknown) => void field.setProps({ modelValue: String(modelValue) })
  const field = mount(MeasureInput, { props: { label: '', modelValue: '', 'onUpdate:modelValue': onUpdate } })
  const input = field.get('input')
  await input.trigger('focus')
  // The 9 would be a third decimal and x is no digit, so both must vanish, while "12." and "12.0"
  // must survive on the way.
  for (const key of '12.059x') await input.setValue(input.element.value + key)
  expect([input.element.value, field.props('modelValue')]).toEqual(['12.05', '12.05'])
  // The field has had the focus since the typing began; a value from outside must show all the
  // same.
  await field.setProps({ modelValue: 25.36 })
  expect(input.element.value).toBe('25.36')
})

const scanned = { ...newWeighing(), plateNumber: '粤B12345', inOut: '1' }
/**
 * firstFault tests ids for truth only, so -1 counts as a chosen material.
 */
const chosen = { materialId: -1, clientId: 2, carTypeId: 3 }
const lost = '车牌丢失，请重新识别车牌放行'
const byWeight = { sn: 'RL1', unit_id_FK: 1 }

// Each row adds to `scanned`, whose inOut is '1'; that is why a bare 'Out' is already lost. Unit 1
// wants a weight and unit 2 a volume, so a volume of '5' doesn't help the first, nor a weight of 5
// the second. The weight '0' is a non-empty string and passes, which moves the fault on to the
// settlement. Unit 3 needs no measure.
test.each<[form: string, order: Partial<Weighing>, open: object, fault?: string]>([
  ['In', { plateNumber: '' }, {}, lost],
  ['Out', {}, {}, lost],
  ['In', {}, {}, '请选择入料名称'],
  ['Out', { inOut: '2', materialId: 1 }, {}, '请选择出料客户'],
  ['In', { ...chosen, carTypeId: '' }, {}, '请选择车型'],
  ['In', chosen, {}, '请选择计量单位'],
  ['In', { ...chosen, unitId: 1, volume: '5' }, {}, '请输入计量单位数值'],
  ['In', { ...chosen, unitId: 2, weightIn: 5 }, {}, '请输入计量单位数值'],
  ['In', { ...chosen, unitId: 1, weightIn: '0' }, {}, '请选择结算方式'],
  ['In', { ...chosen, unitId: 3, settlement: '收现' }, {}, undefined],
  ['InReplenish', { weightOut: 5 }, {}, lost],
  ['InReplenish', { weightIn: 30 }, byWeight, '请输入空车重量'],
  ['OutReplenish', { inOut: '2' }, byWeight, '请输入重车重量'],
  ['InReplenish', {}, { ...byWeight, unit_id_FK: 2 }, undefined],
])('form %s with %o and the open order %o lacks: %s', (form, order, open, fault) =>
  expect(firstFault(weighings[`warehouseScan${form}`], { ...scanned, ...order }, open)?.text).toBe(fault),
)

/** The station, and the form that each truck opens: it lacks nothing. */
async function openStation() {
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/scanInOut/warehouseScanIn', name: 'warehouseScanIn', component: WeighingPage },
      { path: '/second', name: 'warehouseScanInReplenish', component: WeighingPage },
      { path: '/warehouseAdmin/warehouseScan', name: 'station', component: { render: () => h('div') } },
    ],
  })
  await router.push({ name: 'station' })
  const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })

  async function arrive(plateNumber: string) {
    const yard = useWareAdminStore()
    yard.AC_Ware_setOrderInfoByScan({ plateNumber, isInit: true })
    // Fills in what a user would choose. With unit 3 no measure is asked for, so the order can be
    // confirmed at once.
    const fields = { inOut: '1', materialId: 1, clientId: 2, carTypeId: 3, unitId: 3, settlement: '收现' }
    Object.assign(yard.orderInfo, fields)
    await router.push({ name: 'warehouseScanIn' })
    await flushPromises()
  }
  // Compares the whole label, so a tap also proves that a button with just this text is there at
  // that moment.
  const tap = (name: string) =>
    page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')

  return { router, page, arrive, tap }
}

const check = '/api/inOrder/checkMuckOrderUsed'

// Each row names the request that is held back, its answer, the ticket number that the order must
// carry and the text to wait for. An undefined answer means that none comes and the user cancels.
test.each([
  ['found', check, { status: 0 }, 'T1', '工地项目：滨江新城'],
  ['lost', check, new Error('Network Error'), '', '网络信号差，未关联工单'],
  ['given up', check, undefined, '', '扫描泥头工单'],
  ['not read', 'ScanQrCode', { status: '-1' }, '', '扫描泥头工单'],
])(
  'a truck waits for the check of its site ticket; when that is %s it can go',
  async (_, asked, answer, sn, text) => {
    const { on, calls } = simulate({ role: Role.wareAdmin, qrCode: '/g?o=T1' })
    const siteOrder = { order_sn: 'T1', car_plate_number: '粤B1', project_title: '滨江新城' }
    on('/api/car/carCountList', () => ({ status: 0, data: [siteOrder] }))
    // The Promise constructor runs its callback at once, so `end` is already the resolver when the
    // next line begins.
    let end = (_answer?: unknown) => {}
    const ended = new Promise((resolve) => (end = resolve))
    // The Error travels through the promise as a plain value and is thrown only here, so that the
    // request itself fails.
    on(asked, async () => {
      const given = await ended
      if (given instanceof Error) throw given
      return given
    })

    const { page, arrive, tap } = await openStation()
    await arrive('粤B1')
    await tap('扫描泥头工单')
    await vi.waitFor(() => expect(page.text()).toContain('工单核验中...'))
    // While the check runs, a tap on this button must not create an order.
    await tap('工单核验中...')
    expect(calls('sgInOrder')).toEqual([])

    if (answer) end(answer)
    else await tap('取 消')
    await vi.waitFor(() => expect(page.text()).toContain(text))
    expect(page.text()).not.toContain('尚未出场')
    await tap('确认')
    // The order goes out in all four cases, but only a ticket that was found goes with it.
    await vi.waitFor(() => expect(calls('sgInOrder')).toMatchObject([{ params: { muckOrderSn: sn } }]))
    await vi.waitFor(() => expect(calls('speak')).toHaveLength(1))
  },
)

test('a phone that does not answer for one truck holds up no other', async () => {
  const { on, calls } = simulate({ role: Role.wareAdmin })
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  // All trucks wait for the same promise, so one call of answer() releases them together. Those
  // with a 2 or 4 in the plate are then refused, the others get the usual reply.
  on('sgInOrder', async (order, usual) => {
    await answered
    return /[24]/.test((order as Weighing).plateNumber) ? { status: '1', errmsg: '存储已满' } : usual()
  })
  const { router, arrive, tap } = await openStation()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (const plate of ['粤B1', '粤B2', '粤B4']) {
    await arrive(plate)
    await tap('确认')
    // The form is still open 10 seconds after the tap and gone after 18, so the patience has to
    // end in between.
    await vi.advanceTimersByTimeAsync(10000)
    expect(router.currentRoute.value.name).toBe('warehouseScanIn')
    await vi.advanceTimersByTimeAsync(8000)
    expect(document.body.textContent).toContain(`【${plate}】已提交放行，手机尚未确认`)
    expect(router.currentRoute.value.name).toBe('station')
  }

  await arrive('粤B3')
  await tap('确认')
  answer()
  await vi.advanceTimersByTimeAsync(1000)
  // Four orders were sent and two refused, which leaves two to be spoken and printed.
  const spoken = ['粤B1', '粤B3'].map((plate) => ({ params: { speakContent: `${plate}放行成功` } }))
  expect(calls('speak')).toMatchObject(spoken)
  expect(calls('Print')).toHaveLength(2)
  expect(calls('sgInOrder')).toHaveLength(4)
  expect(router.currentRoute.value.name).toBe('station')
  // A closed dialog may stay in the document with display: none, so only the visible ones count.
  const unread = [...document.querySelectorAll<HTMLElement>('.van-dialog')].filter(
    ({ style }) => style.display !== 'none',
  )
  // Both failures have to stand in what is still open. The flag s lets the dot cross the line
  // break between them.
  expect(unread.map(({ textContent }) => textContent).join()).toMatch(/【粤B2】存储已满.*【粤B4】存储已满/s)
})

test('who has left the form is told as well, and stays with the next truck', async () => {
  simulate({ role: Role.wareAdmin }).on('sgInOrder', () => new Promise(() => {}))
  const { router, arrive, tap } = await openStation()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await arrive('粤B5')
  await tap('确认')
  await router.push({ name: 'station' })
  await arrive('粤B6')
  // The clock runs on from the tap for 粤B5. Its notice still appears, but that visit to the form
  // has ended, so the timer must not close the form of 粤B6.
  await vi.advanceTimersByTimeAsync(16000)
  expect(document.body.textContent).toContain('【粤B5】已提交放行，手机尚未确认')
  expect(router.currentRoute.value.name).toBe('warehouseScanIn')
})

test.each([
  ['gone', { status: 0, data: [] }, '未找到该工单'],
  ['out of reach', new Error('Network Error'), '网络信号差，请检查!'],
])('at the second weighing a linked order that is %s stays linked', async (_, answer, text) => {
  // Whether the linked order is missing or the request fails, only the message may differ; the
  // number T1 has to stay.
  simulate({ role: Role.wareAdmin }).on('/api/car/carCountList', () => {
    if (answer instanceof Error) throw answer
    return answer
  })
  const { page, router } = await openStation()
  useWareAdminStore().MU_Ware_setInOrderInfo({ sn: 'RL1', muck_order_sn: 'T1' })
  await router.push({ name: 'warehouseScanInReplenish' })
  await vi.waitFor(() => expect(page.get('section[aria-label=泥头信息]').text()).toContain(text))
  expect(page.text()).toContain('工单号：T1')
  expect(page.text()).not.toContain('未关联')
})

test('a truck that is confirmed while it stands on the form again needs no second order', async () => {
  const { hold, calls } = simulate({ role: Role.wareAdmin })
  const confirm = hold('sgInOrder')
  const { router, arrive, tap } = await openStation()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await arrive('粤B7')
  await tap('确认')
  await vi.advanceTimersByTimeAsync(16000)
  await arrive('粤B7')
  // This answers the order from the first visit. handOver compares plates, not visits, so it also
  // leaves the form on which 粤B7 stands now.
  confirm()
  await vi.advanceTimersByTimeAsync(1000)
  expect(router.currentRoute.value.name).toBe('station')
  expect(calls('sgInOrder')).toHaveLength(1)
})

test('a truck that the phone has not confirmed yet gets a second order only if the user wants it', async () => {
  const { on, calls } = simulate({ role: Role.wareAdmin })
  on('sgInOrder', () => new Promise(() => {}))
  const { page, arrive, tap } = await openStation()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Searches within the question by its title, because the form has a 确认 button of its own.
  const answer = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=dialog][aria-label=提示] button')]
      .find((button) => button.textContent === name)!
      .click()

  await arrive('粤B7')
  expect(page.text()).toContain('修改')
  await tap('确认')
  // From now on another plate would change on the screen only.
  expect(page.text()).not.toContain('修改')
  await vi.advanceTimersByTimeAsync(16000)

  await arrive('粤B7')
  // The phone never answers, so the truck stays unconfirmed and each tap asks again. 取消 leaves the
  // count at 1, and 确认 raises it to 2.
  for (const [name, orders] of [
    ['取消', 1],
    ['确认', 2],
  ] as const) {
    await tap('确认')
    await vi.advanceTimersByTimeAsync(1000)
    expect(document.body.textContent).toContain('手机尚未确认。再次提交可能重复')
    answer(name)
    await vi.advanceTimersByTimeAsync(1000)
    expect(calls('sgInOrder')).toHaveLength(orders)
  }
})
