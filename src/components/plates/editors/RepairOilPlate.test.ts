/*
 * Checks the plate that the sheet emits on 确认 after taps on its keys or after a scan.
 */
import { DOMWrapper, enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import RepairOilPlate from './RepairOilPlate.vue'

enableAutoUnmount(afterEach)

async function opened(plate: string) {
  simulate().on('ScanPlate', () => ({ status: '0', data: { plateNumber: '湘AD00001' } }))
  const sheet = mount(RepairOilPlate, { attachTo: document.body })
  sheet.vm.open(plate)
  await flushPromises()
  return sheet
}

const body = () => new DOMWrapper(document.body)

/**
 * Until the control exists, `find` gives undefined and the call throws, which makes `waitFor` try
 * again.
 */
const tap = (text: string) =>
  vi.waitFor(() =>
    body()
      .findAll('.keyboard button, .van-button, .van-radio')
      .find((control) => control.text() === text)!
      .trigger('click'),
  )

// A key lands in the first empty box or, in a full plate, on the last sign: 9 turns 粤B12345 into
// 粤B12349. 新能源 adds an empty eighth box, so that plate is incomplete and nothing is emitted.
test.each([
  ['粤B12345', ['9'], '粤B12349'],
  ['粤BD12345', ['9'], '粤BD12349'],
  ['粤BD12345', ['非新能源'], '粤BD1234'],
  ['粤B12345', ['新能源'], undefined],
  ['粤B123', ['8', '9'], '粤B12389'],
  ['', ['京'], undefined],
])('the plate %j and the taps %j give %s', async (given, taps, plate) => {
  const sheet = await opened(given)
  for (const text of [...taps, '确认']) await tap(text)
  expect(sheet.emitted('confirm')?.[0]).toEqual(plate && [plate])
})

test('a scan replaces the plate', async () => {
  const sheet = await opened('粤B12345')
  await tap('扫描车牌')
  await vi.waitFor(() => expect(body().text()).toContain('湘'), 5000)
  await tap('确认')
  expect(sheet.emitted('confirm')).toEqual([['湘AD00001']])
})
