/*
 * Mounts the yard order form on a stored order and compares the store with the order as opened, to
 * show that only real edits count as changes.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useWareStore } from '@/store/ware'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { changesOf } from './changes'
import YardOrderForm from './YardOrderForm.vue'

test('a saved remark stays as it is until it is edited, and then keeps no emoji', async () => {
  simulate({ role: Role.wareAdmin })
  const opened = { id: 1, remark: `补单😀 ${'长'.repeat(50)}` }
  const ware = useWareStore()
  // A copy, so that edits in the store leave `opened` as the basis of comparison.
  ware.SET_ORDERMODIFY({ ...opened })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  await router.push('/')
  const form = mount(YardOrderForm, { props: { opened, direction: 'in' }, global: { plugins: [router] } })
  // Mounting alone must not clean or shorten the old remark.
  expect(changesOf(opened, ware.orderModify)).toBeUndefined()

  await form.get('textarea').setValue('换车 后补😀')
  expect(changesOf(opened, ware.orderModify)).toEqual({ remark: '换车 后补' })
})
