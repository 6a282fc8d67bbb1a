/*
 * Covers two edge cases of a list of names: removing a row whose name is null, and adding a name
 * again after a failed attempt in another list.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import AddDialog from '@/components/sheets/AddDialog.vue'
import NameList from './NameList.vue'

test('a row without a name can be removed, and is called by none', async () => {
  const answer = { state: ref('ready'), data: ref([{ title: null }]), reload: async () => {} }
  const names = { noun: '土类型', labelOf: ({ title }: { title: string }) => title, remove: async () => {} }
  // Attached to the body because the confirmation is looked up in the whole document's text.
  const list = mount(NameList, { props: { answer, names } as never, attachTo: document.body })
  await list.getComponent({ name: 'ConfigTitle' }).vm.$emit('titleBtn')
  await list.get('[aria-label="删除-"]').trigger('click')
  await flushPromises()
  expect(document.body.textContent).toContain('确认删除：“-”？')
})

test('a name that got no answer in one list can be added to another without a question', async () => {
  const answer = { state: ref('ready'), data: ref([]), reload: async () => {} }
  const add = vi.fn().mockRejectedValueOnce(new Error('Network Error'))
  const namesOf = (noun: string) => ({ noun, labelOf: String, add, remove: async () => {} })
  const list = mount(NameList, { props: { answer, names: namesOf('入料材料') } as never })
  const save = () => list.getComponent(AddDialog).props('save')('石粉')
  await expect(save()).rejects.toThrow()
  await list.setProps({ names: namesOf('出料材料') } as never)
  // Not awaited: `add` must have been called by the time `save` returns. A question in between
  // would leave the count at 1.
  void save()
  expect(add).toHaveBeenCalledTimes(2)
})
