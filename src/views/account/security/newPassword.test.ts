/*
 * Checks which message a change of password gets, or that it gets none, for each rule and for
 * inputs that break several at once.
 */
import { expect, test } from 'vitest'
import { passwordProblem } from './newPassword'

/**
 * The two messages differ in their tilde, "~" here and "～" below, and are compared exactly.
 */
const format = '密码必须包含大小写字母和数字，长度为8~16位'
const length = '密码长度应该在8～16位之间'

test.each([
  ['Old12345', 'Abcdefg1', 'Abcdefg1', undefined],
  ['Old12345', '密码Abcdef1!', '密码Abcdef1!', undefined],
  ['', '', '', '请输入原密码'],
  ['Old12345', '', '', '请输入新密码'],
  ['Old12345', 'Ab 1', 'Ab 1', '密码不能有空格'],
  ['Old12345', 'Abcd\u3000efg1', '', '密码不能有空格'],
  ['Old12345', 'Abcdef1', 'Abcdef1', length],
  ['Old12345', 'Abcdefghijklmnop1', '', length],
  ['Old12345', 'abcdefg1', 'abcdefg1', format],
  ['Old12345', 'ABCDEFG1', 'ABCDEFG1', format],
  ['Old12345', 'Abcdefgh', 'Abcdefgh', format],
  ['Old12345', 'Abcdefg1', '', '请再次输入新密码'],
  ['Old12345', 'Abcdefg1', 'Abcdefg2', '两次输入的密码不一致'],
  ['Abcdefg1', 'Abcdefg1', 'Abcdefg1', '新密码不能与原密码相同'],
])('%s → %s, %s: %s', (old, password, repeated, problem) => {
  expect(passwordProblem(old, password, repeated)).toBe(problem)
})
