/*
 * Mounts the vehicle picker and types numbers into it while the list request is pending, answered
 * or failed. The test decides when each reply comes by calling `arrive`, then reads the rows
 * offered in the sheet.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import VehicleNumber from './VehicleNumber.vue'

test("a vehicle is added only when the list lacks it or can't be loaded, and in capitals as the others", async () => {
  const { on } = simulate({ role: Role.oilAdmin })
  // Each request puts its own resolver here, so `arrive` answers the latest one and must be called
  // after that request has gone out.
  let arrive = (_reply: object) => {}
  on('/oilapi/Oilcar/getCarList', () => new Promise((resolve) => (arrive = resolve)))
  const { initData } = mount(VehicleNumber, { attachTo: document.body }).vm
  initData(1)
  await flushPromises()
  // The wrapper covers the whole body, so the sheet is found wherever it is rendered.
  const sheet = new DOMWrapper(document.body)
  const offered = () => sheet.findAll('.body .van-cell').map((cell) => cell.text())

  await sheet.get('input').setValue('t08')
  // While the list is still loading, 't08' can't be called missing, so nothing is offered.
  expect(offered()).toEqual([])
  arrive({ status: 0, data: [{ id: 4, car_sn: 'T08' }] })
  await flushPromises()
  expect(offered()).toEqual(['T08'])

  await sheet.get('input').setValue('t09')
  await sheet.get('.body .van-cell').trigger('click')
  expect(offered()).toEqual(['T09'])

  // Opening again sends a new request, which leaves the list loading.
  initData(1)
  await sheet.get('input').setValue('t10')
  expect(sheet.find('.body .van-loading').exists()).toBe(true)

  arrive({ status: -1 })
  await flushPromises()
  expect(sheet.get('.body').text()).toContain('重试')
  // With the list failed, the typed number can still be added; the retry below then brings the
  // same number from the server, and it must appear once.
  await sheet.get('.body .van-cell').trigger('click')
  expect(offered()).toEqual(['T10'])
  await sheet.get('.body [role=status] button').trigger('click')
  arrive({ status: 0, data: [{ id: 5, car_sn: 'T10' }] })
  await flushPromises()
  expect(offered()).toEqual(['T10'])
})
