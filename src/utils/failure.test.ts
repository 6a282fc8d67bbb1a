/*
 * Checks which text the user sees for a failure, given the wording of the page.
 */
import { expect, test } from 'vitest'
import { failureText, serverWordsOr, type Wording } from './failure'

const lost = new Error('Network Error')

// A lost network wins even when `message` is among the fields, so "Network Error" is never shown
// itself. The error with "post&" falls back because `message` isn't read by default.
test.each<[unknown, Wording | undefined, string]>([
  [lost, undefined, '网络信号差，请检查!'],
  [new Error('timeout of 300000ms exceeded'), '打印失败', '网络信号差，请检查!'],
  [lost, { fields: ['message'] }, '网络信号差，请检查!'],
  [lost, serverWordsOr('网络错误'), '网络错误'],
  [{ status: 1, errmsg: '没有权限' }, serverWordsOr('网络错误'), '没有权限'],
  [{ errmsg: '', msg: '没有权限' }, undefined, '没有权限'],
  [{ errmsg: { mobile: ['必填'] } }, '保存失败', '保存失败'],
  [new Error('post&https://api.example.com/api/company/list'), '打印失败', '打印失败'],
  [new Error('图片太大'), { fields: ['errmsg', 'message'] }, '图片太大'],
  [null, undefined, '操作失败，请重试'],
])('failure %o in the wording %o', (failure, wording, text) => {
  expect(failureText(failure, wording)).toBe(text)
})
