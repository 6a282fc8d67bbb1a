import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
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
  on('/api/digger/updateDiggerInfo', () => new Promise((resolve) => (letGo = resolve)))
  const sheet = mount(MachineSheet, { props: { show: false }, attachTo: document.body })
  const open = (id: number) => sheet.setProps({ record: machine(id), show: true })
  const dialog = () => document.querySelector('[role=dialog]')!
  const brand = () => dialog().querySelectorAll('input')[2]
  function type(text: string) {
    brand().value = text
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
  expect(sheet.emitted('saved')).toHaveLength(1)
  expect(sheet.emitted('update:show')).toBeUndefined()
  expect(brand().value).toBe('南方')
})
