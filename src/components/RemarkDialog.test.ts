import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import RemarkDialog from './RemarkDialog.vue'

test('a remark that is refused after a lost answer may be there already', async () => {
  const answers = [new Error('Network Error'), { status: -1, errmsg: '备注重复', data: null }]
  const save = () => Promise.reject(answers.shift())
  mount(RemarkDialog, { props: { show: true, remark: '盘亏', save }, attachTo: document.body })
  const dialog = document.querySelector('.van-dialog')!
  const field = dialog.querySelector('textarea')!
  field.value = '雨后损耗'
  field.dispatchEvent(new Event('input'))
  while (answers.length) {
    dialog.querySelector<HTMLElement>('.van-dialog__confirm')!.click()
    await flushPromises()
  }
  expect(document.querySelector('.van-toast')?.textContent).toBe(
    '备注重复,请检查网络！（上次提交可能已成功）',
  )
})
