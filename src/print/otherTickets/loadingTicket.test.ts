/*
 * Checks the fallback texts of the loading ticket, and that plates of different lengths overlap
 * neither their label nor the squares.
 */
import { expect, test } from 'vitest'
import { buildLoadingTicket } from './loadingTicket'
import { textSize, textWidth } from '@/print/paper'

const element = (order: object, id: string) => buildLoadingTicket(order).data.find((one) => one.id === id)!

// A project_hopper of 0 counts as absent, so 12 is taken from hopper. The digger's own soil type
// isn't used, hence the dash.
test.each([
  [{}, '1', '******'],
  [{}, '5', ''],
  [{}, '6', '土方单位：-'],
  [{ project_hopper: 0, hopper: 12, digger_hopper: { hopper: 16 } }, '5', '12方'],
  [{ digger_hopper: { hopper: 16 } }, '5', '(16方)'],
  [{ digger_mucktype: { title: '淤泥' } }, '10', '土类型：-'],
  [{ cartype_title: '半挂' }, '11', '车型：半挂'],
])('%j prints as element %s "%s"', (order, id, text) => {
  expect(element(order, id).printContent).toBe(text)
})

test.each(['粤B12345', '粤BD12345', '粤B12345临'])(
  '%s stands clear of its label and of the squares',
  (car_plate_number) => {
    const [label, plate, squares] = ['3', '4', '5'].map((id) => element({ car_plate_number }, id))
    // The right edge is the left one plus the measured width at the element's own size.
    const endOf = (one: typeof plate) => one.x! + textWidth(one.printContent!, textSize(one))
    expect(endOf(label)).toBeLessThanOrEqual(plate.x!)
    expect(endOf(plate)).toBeLessThanOrEqual(squares.x!)
  },
)
