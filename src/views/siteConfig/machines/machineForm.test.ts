/*
 * Checks which message problemOf gives for a changed record, and that a valid change gives none.
 */
import { expect, test } from 'vitest'
import { formOf, problemOf } from './machineForm'

const record = {
  id: 1,
  name: '1号',
  style_number: 'W215',
  brand: '岭南',
  director: '刘',
  director_mobile: '13800000021',
}

// With brand and model both empty, the model is named, as it comes first in machineFields.
test.each([
  [{}, '无修改任何内容'],
  [{ brand: '', styleNumber: '' }, '机型不能为空'],
  [{ directorMobile: '' }, '负责人电话不能为空'],
  [{ directorMobile: '1380000002' }, '请正确输入负责人电话'],
  [{ directorMobile: '23800000021' }, '请正确输入负责人电话'],
  [{ fuelTank: '400升' }, undefined],
])('a record changed by %j: %s', (change, problem) => {
  expect(problemOf({ ...formOf(record), ...change }, record)).toBe(problem)
})
