/*
 * Pins the translation of an order from the phone with one example for each kind of key: a fixed
 * new name, the nested manager, plain snake case and a name that stays.
 */
import { expect, test } from 'vitest'
import { nativeOrderToServerOrder } from './order'

test('a native order gets the names of the server', () => {
  const place = { id: 3, title: '东湖渣土场' }
  const order = {
    plateNumber: '鄂A12345',
    dumper_company: '宏达',
    manageOutName: '李四',
    finishTime: '2024-05-01 08:00:00',
    carhopper: 0,
  }
  const server = {
    car_plate_number: '鄂A12345',
    dump_company: '宏达',
    manager_out: { username: '李四' },
    finish_time: '2024-05-01 08:00:00',
    carhopper: 0,
  }
  expect(nativeOrderToServerOrder(order)).toEqual(server)

  // The loading info is JSON text, and its place must come out at the top level.
  const loaded = { diggerLoadingInfo: JSON.stringify({ muckplace_related: place }) }
  expect(nativeOrderToServerOrder(loaded)).toMatchObject({ muckplace_related: place })
  // Text that breaks off must neither throw nor leave a place behind.
  const unreadable = { diggerLoadingInfo: '{"muckplace_related":' }
  expect(nativeOrderToServerOrder(unreadable)).not.toHaveProperty('muckplace_related')
  expect(nativeOrderToServerOrder(null)).toEqual({})
})
