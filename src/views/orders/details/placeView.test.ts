/*
 * Checks the steps and the transit note that a dumping site sees, using one sample order with
 * weights of mixed types.
 */
import { expect, test } from 'vitest'
import { placeSteps, transitNote } from './placeView'

const order = {
  ...{ id: 1, order_sn: 'A', car_plate_number: '粤B1', finish_time: '2026-05-01 10:00:00' },
  ...{ in_weight: 15.25, out_weight: '35.5', is_assign: 0, muckplace: '东湖' },
}

// The net weight, 35.5 − 15.25 = 20.25, is expected in the last title just where there is an exit
// picture. An empty `digger_loading` is enough for the loading step.
test.each([
  [{}, ['出场放行（35.5吨）', '倒土地址']],
  [
    { in_img_path: 'a/in', out_img_path: 'a/out', digger_loading: {} },
    ['进场放行', '挖机装车（-）', '出场放行（35.5吨）', '倒土地址（20.25吨）'],
  ],
])('the dumping site sees the steps of %j', (fields, titles) => {
  const steps = placeSteps({ ...order, ...fields })
  expect(steps.map(({ title }) => title)).toEqual(titles)
  expect(steps.at(-1)?.lines).toEqual(['自倒'])
})

test('a truck that arrived before it left has no transit time', () => {
  // Arrival at 09:00 precedes the exit at 10:00, so the label stays but its time is empty.
  const ext_related = { muckplace_order_related: { finish_time: '2026-05-01 09:00:00' } }
  expect(transitNote({ ...order, ext_related })).toBe('（运输时间：）')
})
