/*
 * Mounts the deletion list with a real paged list and checks which buttons stay usable after an
 * order has been deleted.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { usePagedList } from '@/composables/usePagedList'
import { simulate } from '../../../sim/testPlatform'
import type { Deletion } from './deletion'
import DeletionDialog from './DeletionDialog.vue'
import DeletionList from './DeletionList.vue'

test("an order that was deleted can't be deleted again while the list is read anew", async () => {
  simulate()
  const orders = [{ plate: '粤B2K956' }, { plate: '粤B88888' }]
  const list = usePagedList(async () => ({ data: orders, last_page: 1 }))
  await list.reload()
  const deletion: Deletion<{ plate: string }> = {
    summary: ({ plate }) => ({ plate, left: [], right: [] }),
    state: () => 'deletable',
    question: () => [],
    remove: async () => '删除成功',
  }
  const page = mount(DeletionList, { props: { list, deletion } as never })
  const buttons = () => page.findAll('button').map(({ element }) => element.disabled)
  await page.get('button').trigger('click')
  // Calls the dialog's `remove` with a reason, as a confirmation would, without filling in the
  // dialog.
  await page.getComponent(DeletionDialog).props('remove')('重复')
  await flushPromises()
  // `state` still calls both orders deletable and the list still holds them, so the first button
  // is disabled only because the deletion is remembered.
  expect(buttons()).toEqual([true, false])
})
