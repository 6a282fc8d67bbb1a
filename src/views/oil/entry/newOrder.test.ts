/*
 * Checks the number helpers of the order form and then `orderFields`, which builds what is sent in
 * each entry mode. `entered` supplies an order that is complete but for vehicle choice, amounts
 * and reason, so each row names only what it changes. The fault rows also fix the order in which
 * missing things are reported.
 */
import { expect, test } from 'vitest'
import { emptyForm, emptyOrder, type FuelForm } from '@/store/oil/orders'
import { normaliseNumber, totalOf } from '../orderForm/fuelForm'
import { pasteFault } from '../orderForm/pastedNumber'
import { orderFields } from './newOrder'

const photo = (path: string) => ({ path, url: '', isImage: true as const })
/**
 * `typed` changes form fields and `more` the order around them. `more` is spread last and would
 * replace the whole form if it held one.
 */
const entered = (more: Partial<ReturnType<typeof emptyOrder>> = {}, typed: Partial<FuelForm> = {}) => ({
  ...emptyOrder(),
  plateNumber: '粤B12345',
  imgPath: 'plate',
  gunImgInfo: [photo('a'), photo('b')],
  form: { ...emptyForm(), ...typed },
  ...more,
})
/**
 * The ids 4 and 40 differ so that a test can tell which of them was sent.
 */
const choose = (car_sn: string, car_plate_number: string) => ({
  choice: { vehicle: { id: 4, car_id_FK: 40, car_sn, car_plate_number }, kind: 1 as const },
})
const truck = choose('T08', '粤B66666')
const digger = choose('挖机01', '')

// 2.675 makes 2.67 because the nearest binary number lies just below it. A zero amount has the
// total "0.00", but an empty price or amount has none, and "5." counts as 5.
test.each([
  ['7.35', '7.5', '55.13'],
  ['2.675', '1', '2.67'],
  ['7.5', '100', '750.00'],
  ['0.1', '3', '0.30'],
  ['7.35', '0', '0.00'],
  ['7.35', '5.', '36.75'],
  ['99.99', '99999999', '9998999900.01'],
  ['7.35', '', ''],
  ['', '10', ''],
])('the price %j for the amount %j makes %j', (price, amount, total) => {
  expect(totalOf(price, amount)).toBe(total)
})

// '00.5' keeps the zero before its point, and '000' is left as typed.
test('leading zeros go, but zeros alone stay', () => {
  expect(['007', '00.5', '0.05', '100', '000', '0'].map(normaliseNumber)).toEqual([
    '7',
    '0.5',
    '0.05',
    '100',
    '000',
    '0',
  ])
})

// The limit of 8 refuses nine digits in a row, yet '12.3456789' passes with nine digits around a
// point. A thousands comma and a unit are accepted too.
test.each([
  ['1e3', '请输入正确的数字'],
  ['-5', '请输入正确的数字'],
  ['0x10', '请输入正确的数字'],
  ['123456789', '最多输入8位数字'],
  ['12.3456789', undefined],
  ['1,200 L', undefined],
])('pasting %j is refused with %s', (pasted, fault) => {
  expect(pasteFault(pasted, 8)).toBe(fault)
})

const noPhoto = { gunImgInfo: [] }

// Several rows lack more than one thing. The truck without reason or photo must report the reason,
// and the digger without amounts must report these before its missing reason.
test.each([
  ['请返回重新扫描车牌', 'scan', entered({ plateNumber: '' })],
  ['请选择车辆编号', 'serial', entered()],
  ['请选择车辆信息', 'extra', entered()],
  ['请输入加油数量或尿素数量', 'extra', entered(digger)],
  ['加油数量和加尿素数量不能都为0', 'scan', entered({}, { oil_amount: '0.00' })],
  ['请填写补单原因', 'extra', entered({ ...truck, ...noPhoto }, { oil_amount: '1' })],
  ['请添加站内照片', 'scan', entered(noPhoto, { urea_amount: '5' })],
  [undefined, 'scan', entered({}, { oil_amount: '0', urea_amount: '5' })],
] as const)('the first fault is %s', async (fault, mode, order) => {
  // The async wrapper turns a throw into a rejection, so `catch` can read `errmsg`; a valid order
  // gives undefined.
  const check = async () => void orderFields(mode, order)
  expect(await check().catch(({ errmsg }) => errmsg)).toBe(fault)
})

// The last item of each row is a field that must be absent, which `toMatchObject` alone wouldn't
// notice. The truck goes out with id 4 in the mode 'serial' and with 40 in 'extra'.
test.each([
  [
    'scan',
    {},
    {
      type: 1,
      carnumber_type: 0,
      oilcar_id_FK: 0,
      oilcar_plate_number: '粤B12345',
      plate_img_path: 'plate',
      mileage: 0,
    },
    'work_time',
  ],
  [
    'serial',
    truck,
    { type: 3, carnumber_type: 1, oilcar_id_FK: 4, oilcar_sn: 'T08', work_time: '0' },
    'mileage',
  ],
  ['extra', truck, { type: 2, out_type: 2, carnumber_type: 0, oilcar_id_FK: 40 }, 'plate_img_path'],
  ['extra', digger, { carnumber_type: 1, oilcar_sn: '挖机01' }, 'oilcar_plate_number'],
] as const)('the mode %s sends its own fields (%#)', (mode, vehicle, fields, unsent) => {
  const order = orderFields(mode, entered(vehicle, { urea_amount: '5', replenish_reason: '没电' }))
  expect(order).toMatchObject({
    ...fields,
    oil_amount: 0,
    urea_amount: '5',
    gun_img_path: 'a,b',
    sign_img_path: '',
  })
  expect(order).not.toHaveProperty(unsent)
})
