/*
 * Checks which entries the home menu has, and their order, with the photo switch given as number
 * and as text.
 */
import { expect, test } from 'vitest'
import { menuOf } from './menu'

test.each([
  [0, false, '车组管理 人员管理 工作配置 数据概览'],
  ['0', true, '用车订单 车组管理 人员管理 工作配置 数据概览'],
  [1, false, '车组管理 人员管理 工作配置 考勤记录 数据概览'],
  ['1', true, '用车订单 车组管理 人员管理 工作配置 考勤记录 数据概览'],
])('photo clock-in %j, hiring %j: %s', (withPhoto, canHire, entries) => {
  expect(menuOf(withPhoto, canHire).map(({ text }) => text)).toEqual(entries.split(' '))
})
