/*
 * Checks that the dialog reports a refused save and keeps the typed text, whether the refusal
 * comes as a rejection or as an ordinary reply.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import RemarkDialog from './RemarkDialog.vue'

test.each([
  ['rejects', (refusal: object) => Promise.reject(refusal)],
  ['resolves', (refusal: object) => Promise.resolve(refusal)],
])('a refusal that %s is told, and what was typed stays', async (_, answer) => {
  const save = () => answer({ status: -1, errmsg: '备注重复', data: null }) as Promise<never>
  mount(RemarkDialog, { props: { show: true, remark: '盘亏', save }, attachTo: document.body })
  // Takes the newest dialog, as an earlier case may have left its own in the body.
  const dialog = [...document.querySelectorAll('.van-dialog')].pop()!
  const field = dialog.querySelector('textarea')!
  field.value = '雨后损耗'
  // Setting `value` from code fires no event, so the component must be told.
  field.dispatchEvent(new Event('input'))
  dialog.querySelector<HTMLElement>('.van-dialog__confirm')!.click()
  await flushPromises()
  expect(document.querySelector('.van-toast')?.textContent).toBe('备注重复,请检查网络！')
  expect(field.value).toBe('雨后损耗')
})
