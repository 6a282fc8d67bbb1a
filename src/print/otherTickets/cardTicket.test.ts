/*
 * Checks which copies a fuel card ticket yields and where its lines and reprint stamp stand. The
 * expected heights follow from 130 + 40 * row, so adding or removing a line shifts the numbers
 * below it.
 */
import { expect, test } from 'vitest'
import { buildCardTicketJob } from './cardTicket'

const order = {
  id: 1,
  pay_type: 1,
  unit_price: 0,
  project: { title: '西丽油站' },
  we_chat: { mobile: '13812345678' },
}

// A reprint yields its single copy even where the setting asks for none.
test.each([
  ['0', 0, []],
  ['1', 0, ['西丽油站(商户联)']],
  ['2', 0, ['西丽油站(商户联)', '西丽油站(客户联)']],
  ['3', 0, ['西丽油站(客户联)']],
  ['0', 1, ['西丽油站(补打联)']],
  ['2', 1, ['西丽油站(补打联)']],
])('copies %s, reprint %i', (copies, reprint, titles) => {
  const { data } = buildCardTicketJob(order, copies, 1, reprint)
  expect(data.map(({ newdata }) => newdata[0].printContent)).toEqual(titles)
})

// Hiding the prices removes two rows above the mobile number, which moves from 410 to 330. Pay
// types above 2 have no card line, so the plate rises by another 40.
test.each([
  [1, 1, { price: 210, mobile: 410, car_plate_number: 530, print_time: 610, card_title: 490 }],
  [2, 0, { mobile: 330, car_plate_number: 450, print_time: 530, card_title: 410 }],
  [3, 1, { price: 210, mobile: 410, car_plate_number: 490, print_time: 570 }],
  [6, 0, { mobile: 330, car_plate_number: 410, print_time: 490 }],
])('the lines of pay type %i with showPrice %i', (pay_type, showPrice, places) => {
  const [{ newdata }] = buildCardTicketJob({ ...order, pay_type }, 1, showPrice).data
  const watched = newdata.filter(({ id }) => /^(price|mobile|car|print)/.test(String(id)))
  expect(watched.map(({ id, y }) => [id, y])).toEqual(Object.entries(places))
})

test('the frame of the tenth reprint grows with its text', () => {
  const frames = [9, 10].map((reprint) => buildCardTicketJob(order, 2, 0, reprint).data[0].newdata.at(-1))
  expect(frames).toMatchObject([235, 255].map((end_x) => ({ y: 580, end_x })))
})

test('a reprint for a machine, without a station', () => {
  const [{ newdata }] = buildCardTicketJob(
    { ...order, project: undefined, machine_number: 'W3' },
    2,
    1,
    3,
  ).data
  expect(newdata.map(({ printContent }) => printContent)).toEqual(
    expect.arrayContaining(['******(补打联)', '机械编号：W3', '手 机 号：138****5678', '加油单价：0元/L']),
  )
  // Thirteen lines put the stamp at 130 + 40 * 13 + 55 = 705; its text stands 30 above that and
  // its frame 45.
  expect(newdata.slice(-2)).toMatchObject([
    { printContent: '第3次补打', x: 320, y: 675 },
    { type: 5, x: 310, y: 660 },
  ])
})
