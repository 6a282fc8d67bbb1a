/*
 * Tests the sheet for adding and changing a machine when the server's answer comes late or gets
 * lost. Both tests fill the real inputs in the document and replace a single endpoint of the
 * simulated server.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import MachineSheet from './MachineSheet.vue'

enableAutoUnmount(afterEach)

const machine = (id: number) => ({
  id,
  name: `${id}号`,
  style_number: 'W215',
  brand: '岭南',
  director: '刘',
  director_mobile: '13800000021',
})

test('a late answer leaves the next machine open, with what was typed', async () => {
  const { on } = simulate()
  let letGo!: (reply: object) => void
  // The request stays pending until the test calls letGo, which leaves time to close the sheet and
  // open another machine.
  on('/api/digger/updateDiggerInfo', () => new Promise((resolve) => (letGo = resolve)))
  const reload = vi.fn()
  const sheet = mount(MachineSheet, { props: { show: false, reload }, attachTo: document.body })
  const open = (id: number) => sheet.setProps({ record: machine(id), show: true })
  const dialog = () => document.querySelector('[role=dialog]')!
  // Inputs follow the order of machineFields, where the brand is third.
  const brand = () => dialog().querySelectorAll('input')[2]
  function type(text: string) {
    brand().value = text
    // Setting value from code fires no event, and the form would not learn of the text.
    brand().dispatchEvent(new Event('input'))
  }

  await open(1)
  type('北方')
  dialog().querySelector<HTMLElement>('.van-button--primary')!.click()
  await flushPromises()
  await sheet.setProps({ show: false })
  await open(2)
  type('南方')
  letGo({ status: 0 })
  await flushPromises()
  // The first machine was saved, so the list reloads, but the answer must not close the sheet or
  // reset its fields, which now belong to the second machine.
  expect(reload).toHaveBeenCalledOnce()
  expect(sheet.emitted('update:show')).toBeUndefined()
  expect(brand().value).toBe('南方')
})

test('after a lost answer, a machine is added again only if the user insists', async () => {
  const { on, calls } = simulate()
  on('/api/digger/addDiggerInfo', async (_, usual) => {
    // The simulated server carries out the addition before the error, so the machine exists
    // although the sheet hears of a failure.
    await usual()
    throw new Error('Network Error')
  })
  const sheet = mount(MachineSheet, { props: { show: false, reload: vi.fn() }, attachTo: document.body })
  await sheet.setProps({ show: true })
  const fields = document.querySelectorAll('input')
  for (const [i, text] of ['3号', 'W215', '岭南', '刘', '13800000021'].entries()) {
    fields[i].value = text
    fields[i].dispatchEvent(new Event('input'))
  }
  const confirm = () => document.querySelector<HTMLElement>('.van-popup .van-button--primary')!.click()
  confirm()
  await flushPromises()
  // The second try brings up a question instead of a request, which is why the count of calls is
  // still one.
  confirm()
  await flushPromises()
  expect(document.body.textContent).toContain('上次提交没有收到答复，可能已经成功。')
  expect(calls('/api/digger/addDiggerInfo')).toHaveLength(1)
})
