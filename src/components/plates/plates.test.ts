/*
 * Drives the gate's plate dialogs and the sheets for typing a plate through their visible buttons,
 * and checks the decision or the boxes that come out. `show` sets up a simulated phone and a
 * selected site, then mounts the component; `follow` watches a dialog's promise without blocking
 * the test. With `hold` a test keeps back an answer of the phone and changes the page or the
 * stored record before it arrives.
 */
import { DOMWrapper, enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { h, ref, type Component } from 'vue'
import { pushReleasedPlateHistory } from '@/api/plateCheck'
import { useProjectStore } from '@/store/project'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import AddPlatename from './editors/AddPlatename.vue'
import GatePlates from './GatePlates.vue'
import InputEditCarPlate from './editors/InputEditCarPlate.vue'
import { scanPlate } from './scanPlate'
import type { Decision, PlateDialogs } from './usePlateDecision'

const screen = new DOMWrapper(document.body)

function show(component: Component, in_out: object = {}) {
  const platform = simulate({ role: Role.siteAdmin })
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: { in_out } })
  const wrapper = mount(component, { attachTo: document.body })
  const buttons = () => screen.findAll('button').filter((button) => button.isVisible())
  const named = (name: string) =>
    buttons().filter((button) => [button.text(), button.attributes('aria-label')].includes(name))

  /** Presses buttons one after another; the keyboard stands last, so it is found before the boxes. */
  async function press(...names: string[]) {
    // Looked up anew for each name, since the press before may have changed which buttons are
    // visible.
    for (const name of names) await named(name).pop()!.trigger('click')
  }
  const box = (place: number) => screen.findAll('.boxes button').filter((one) => one.isVisible())[place]
  return {
    ...platform,
    project,
    wrapper,
    press,
    tap: (place: number) => box(place).trigger('click'),
    choose: (name: string) =>
      screen
        .findAll('[role=radio]')
        .find((radio) => radio.text() === name)!
        .trigger('click'),
    // A key that is missing gives undefined here, so it counts as not offered, like a disabled
    // one.
    offers: (name: string) => named(name).pop()?.element.disabled === false,
  }
}

/** What the user has decided so far; nothing while the dialog is open. */
function follow(answer: Promise<Decision>) {
  // Stays empty while the promise is pending, so a test can expect undefined for an open dialog,
  // where awaiting the promise itself would hang.
  const state: { decision?: Decision } = {}
  void answer.then((decision) => (state.decision = decision))
  return async () => {
    await flushPromises()
    return state.decision
  }
}

const dialogs = (shown: ReturnType<typeof show>) => shown.wrapper.vm as unknown as PlateDialogs
const toast = () => document.querySelector('.van-toast')?.textContent

enableAutoUnmount(afterEach)
// The toast is read from the document, so one left open could be taken for the next test's.
afterEach(() => closeToast())

test('a recognised plate is confirmed, replaced by a similar one, or corrected', async () => {
  const shown = show(GatePlates)
  const { press, tap, choose } = shown
  const { confirm } = dialogs(shown)
  const carInfo = { plateNumber: '粤BD12345' }

  let decision = follow(confirm({ carInfo }))
  await flushPromises()
  await press('确认')
  expect(await decision()).toEqual({ plate: '粤BD12345' })

  decision = follow(confirm({ carInfo, plateList: ['粤BD12845'], preselected: '' }))
  await flushPromises()
  await press('确认')
  expect([await decision(), toast()]).toEqual([undefined, '请选择车牌'])
  await press('粤BD12845', '确认')
  expect(await decision()).toEqual({ plate: '粤BD12845' })

  decision = follow(confirm({ carInfo, isCorrection: true }))
  await flushPromises()
  // 否 removes the eighth box and leaves 粤BD1234, so K in the third box gives 粤BK1234.
  await choose('否')
  await tap(2)
  await press('K', '完成', '确认')
  expect(await decision()).toEqual({ plate: '粤BK1234' })

  decision = follow(confirm({ carInfo: { plateNumber: '' }, isCorrection: true }))
  await flushPromises()
  await press('确认')
  expect([await decision(), toast()]).toEqual([undefined, '请完善车牌'])
  await press('返回', '重扫')
  expect(await decision()).toEqual({ rescan: true })
})

test('with a rule for plates, only those on the list are confirmed, as they are', async () => {
  const shown = show(GatePlates)
  const { project, press, offers } = shown
  const rule = { plateSwitch: true, plateProjectId: 101, plateList: ['粤B1'], plateNumberBind: true }
  // 粤B7 is not on the list and is refused with a message while the dialog stays open; 粤B1 passes
  // although it is far shorter than a full plate.
  project.SET_PROJECT_PLATELIST(rule)
  const decision = follow(dialogs(shown).confirm({ carInfo: { plateNumber: '粤B7' }, plateList: ['粤B1'] }))
  await flushPromises()
  expect(offers('修改')).toBe(false)
  await press('确认')
  expect(await decision()).toBeUndefined()
  expect(screen.text()).toContain('非指定放行车辆')
  await press('粤B1', '确认')
  expect(await decision()).toEqual({ plate: '粤B1' })
})

test('a cancelled camera record is dropped, unless the next truck is in hand by then', async () => {
  const shown = show(GatePlates)
  const { press, calls, hold } = shown
  const carInfo = { plateNumber: '粤B12345', isAutoCarame: true }
  const inHand = () => localStorage.getItem('SIMULATION_ID')
  const cancel = async (id: string) => {
    localStorage.setItem('SIMULATION_ID', id)
    const decision = follow(dialogs(shown).confirm({ carInfo }))
    await flushPromises()
    await press('取消')
    expect(await decision()).toEqual({ cancelled: true })
  }

  await cancel('41')
  await vi.waitFor(() => expect(inHand()).toBeNull())
  // Holds back the phone's second reply until record 43 is in hand. The late reply for 42 must
  // then leave the stored id alone, as it no longer matches.
  const answer = hold('deleteCameraData')
  await cancel('42')
  localStorage.setItem('SIMULATION_ID', '43')
  answer()
  await vi.waitFor(() => expect(calls('deleteCameraData')[1].reply).toBeTruthy())
  expect(calls('deleteCameraData').map(({ params }) => params)).toEqual([{ id: 41 }, { id: 42 }])
  expect(inHand()).toBe('43')
})

// With `belongArea` the first two boxes are filled beforehand, so five keys complete the plate.
// Six signs for seven boxes are refused, whereas three are enough for Hong Kong.
test.each([
  ['with the home area', { isCameraInOut: 1, belongArea: '粤B' }, ['1', '2', '3', '4', '5'], '粤B12345'],
  ['from the first box', {}, ['粤', 'B', 'D', '1', '2', '3', '4', '5'], '粤BD12345'],
  ['with a gap', {}, ['粤', 'B', 'D', '1', '2', '3'], undefined],
  ['of Hong Kong', { isHK: 1, isCameraInOut: 1 }, ['A', 'B', '7'], 'AB7'],
  ['of Hong Kong, empty', { isHK: 1 }, [], undefined],
])('a plate typed from a photo, %s', async (_name, in_out, keys, plate) => {
  const shown = show(GatePlates, in_out)
  const decision = follow(dialogs(shown).type({ carInfo: { plateNumber: '' } }))
  await flushPromises()
  await shown.press(...keys, '确认')
  expect(await decision()).toEqual(plate && { plate })
  if (!plate) expect(toast()).toBe('请完善车牌')
})

// Matches come newest first and may hold the typed signs further on: after the area 粤B, the keys 1
// and 2 find the 12 at the end of 粤BD9912 as well as the one right after the area in 粤B12345.
test.each([
  ['by what follows the area', {}, ['粤', 'B'], ['1', '2'], ['粤BD9912', '粤B12345']],
  ['of Hong Kong, from the first character', { isHK: 1 }, [], ['A', 'B'], ['XAB77', 'AB777']],
])('released plates are found %s', async (_name, in_out, area, keys, found) => {
  const shown = show(GatePlates, in_out)
  for (const plate of ['AB777', '粤B12345', 'XAB77', '粤BD9912']) await pushReleasedPlateHistory(plate)
  const decision = follow(dialogs(shown).type({ carInfo: { plateNumber: '' } }))
  // The history must have been read before the first key, or the list after the area would be
  // empty for the wrong reason.
  await vi.waitFor(() => expect(shown.calls('getData').pop()?.reply).toBeTruthy())
  const matches = () => screen.findAll('.matches button').map((match) => match.text())

  await shown.press(...area)
  expect(matches()).toEqual([])
  await shown.press(...keys)
  expect(matches()).toEqual(found)
  await shown.press(found[1])
  // The list stays as it was, although the plate now in the boxes would no longer find the first
  // match.
  expect(matches()).toEqual(found)
  await shown.press('确认')
  expect(await decision()).toEqual({ plate: found[1] })
})

test('a plate typed without a picture', async () => {
  const shown = show(InputEditCarPlate)
  const { wrapper, press, tap, choose, offers } = shown
  // Resolves with the function from `follow`, not with the decision, so `await open()` returns
  // while the dialog is still open.
  const open = async (plate?: string) => {
    const vm = wrapper.vm as unknown as { open: (question: object) => Promise<Decision> }
    const decision = follow(vm.open({ plate }))
    await flushPromises()
    return decision
  }

  let decision = await open()
  await tap(2)
  await press('1', '2', '3', '4', '5')
  // The five digits complete 粤B12345, then 是 adds an eighth, empty box; the plate is incomplete
  // until 6 fills it.
  await choose('是')
  await press('确认')
  expect([await decision(), toast()]).toEqual([undefined, '请输入完整车牌'])
  await press('6', '确认')
  expect(await decision()).toEqual({ plate: '粤B123456' })

  // A plate of 粤Z may end in 港 or 澳 but not in 学. The second box offers neither these endings nor
  // digits.
  decision = await open('粤Z1234')
  await tap(6)
  expect(['港', '澳', '学'].map(offers)).toEqual([true, true, false])
  await tap(1)
  expect(['1', 'A', '港'].map(offers)).toEqual([false, true, false])

  await tap(0)
  // 临 empties the other boxes and turns the letters off, so six digits complete the seven boxes.
  await press('临')
  expect(['1', 'A', 'W'].map(offers)).toEqual([true, false, false])
  await press('1', '2', '3', '4', '5', '6', '确认')
  expect(await decision()).toEqual({ plate: '临123456' })

  decision = await open('临123456')
  await tap(0)
  await press('粤', '确认')
  expect(await decision()).toBeUndefined()
  await press('取消')
  expect(await decision()).toEqual({ cancelled: true })
})

const openAddition = () => h(AddPlatename, { show: true })
const boxes = () => screen.findAll('.boxes button')

// Nine signs are cut to eight and shown in seven boxes: 粤AD123456 shows 粤AD1234 and keeps the 5
// aside. Typing 临 discards it, so the box that 是 adds is empty the second time.
test('the eighth character of too long a scan waits for "是", unless the plate is begun anew', async () => {
  const shown = show(openAddition)
  const choose = (answer: number) => screen.findAll('.van-radio')[answer].trigger('click')
  shown.on('ScanPlate', () => ({ status: '0', data: { plateNumber: '粤AD123456' } }))
  await flushPromises()
  await shown.press('扫描车牌')
  await vi.waitFor(() => expect(boxes()[6].text()).toBe('4'))
  await choose(0)
  expect(boxes()[7].text()).toBe('5')

  await choose(1)
  await boxes()[0].trigger('click')
  await shown.press('临')
  await choose(0)
  expect(boxes()[7].text()).toBe('')
})

// After the scan come the signs shown, the number of boxes and the index of the next box, -1 for
// no keyboard. Two signs leave the usual 粤B. Five put the cursor on the first empty box, a full
// plate on its last, and nine on index 2, right after the area.
test.each([
  ['粤A', '粤B', 7, -1],
  ['粤A123', '粤A123', 7, 5],
  ['粤A12345', '粤A12345', 7, 6],
  ['粤AD12345', '粤AD12345', 8, 7],
  ['粤AD123456', '粤AD1234', 7, 2],
])('a truck to add is scanned as %s, once for two taps', async (plateNumber, signs, count, cursor) => {
  const shown = show(openAddition)
  const scan = vi.fn(() => ({ status: '0', data: { plateNumber } }))
  shown.on('ScanPlate', scan)
  await flushPromises()
  await shown.press('扫描车牌', '扫描车牌')
  await vi.waitFor(() => expect(shown.calls('ScanPlate')[0].reply).toBeDefined())
  await vi.waitFor(() =>
    expect(
      boxes()
        .map((box) => box.text())
        .join(''),
    ).toBe(signs),
  )
  expect(boxes()).toHaveLength(count)
  expect(boxes().findIndex((box) => box.classes('next'))).toBe(cursor)
  expect(scan).toHaveBeenCalledOnce()
})

// The drivers' sheet keeps its keyboard open at index 3, after 7 went into index 2; the other
// sheet closes it.
test.each([
  ["drivers'", true, 3],
  ["fleet boss's", false, -1],
])('after "确认" with an incomplete plate the next box on the %s sheet is %i', async (_, forDriver, next) => {
  const shown = show(() => h(AddPlatename, { show: true, forDriver }))
  await flushPromises()
  await shown.tap(2)
  await shown.press('7', '确认')
  expect(toast()).toBe('请输入完整车牌')
  expect(boxes().findIndex((box) => box.classes('next'))).toBe(next)
})

test('a late scan never replaces a plate that was begun after it', async () => {
  const isOpen = ref(true)
  const shown = show(() => h(AddPlatename, { show: isOpen.value }))
  const answer = shown.hold('ScanPlate')
  await flushPromises()
  await shown.press('扫描车牌')
  // Each value gets its own flush; set together, the two changes would be batched and the sheet
  // would not see itself closed.
  for (isOpen.value of [false, true]) await flushPromises()
  answer()
  await vi.waitFor(() => expect(shown.calls('ScanPlate')[0].reply).toBeDefined())
  await flushPromises()
  expect(boxes().map((box) => box.text())).toEqual(['粤', 'B', '', '', '', '', ''])
})

test('the letter of a truck to add keeps the last keys on offer', async () => {
  const shown = show(openAddition)
  await flushPromises()
  await shown.tap(6)
  await shown.tap(1)
  expect([shown.offers('学'), shown.offers('1')]).toEqual([true, false])
})

test('an empty answer of the scanner is no plate', async () => {
  simulate({ role: Role.siteAdmin }).on('ScanPlate', () => ({ status: '0' }))
  expect(await scanPlate()).toBeNull()
})
