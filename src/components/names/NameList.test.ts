import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { ref } from 'vue'
import NameList from './NameList.vue'

test('a row without a name can be removed, and is called by none', async () => {
  const answer = { state: ref('ready'), data: ref([{ title: null }]), reload: async () => {} }
  const names = { noun: '土类型', labelOf: ({ title }: { title: string }) => title, remove: async () => {} }
  const list = mount(NameList, { props: { answer, names } as never, attachTo: document.body })
  await list.getComponent({ name: 'ConfigTitle' }).vm.$emit('titleBtn')
  await list.get('[aria-label="删除-"]').trigger('click')
  await flushPromises()
  expect(document.body.textContent).toContain('确认删除：“-”？')
})
