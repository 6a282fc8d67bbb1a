/*
 * Runs one sample report through materialsOf for both directions and compares the complete result.
 */
import { expect, test } from 'vitest'
import { materialsOf } from './materialReport'

/**
 * 无计量 stands first here but last in the result. 宏达 has no figures and keeps its group.
 */
const unit = { 散户: { 无计量: { quantity: 0, total: 2 }, 方: { quantity: 12.5, total: 3 } }, 宏达: {} }

test.each([
  ['in', '12.50方'],
  ['out', '12.5方'],
] as const)('the %s report shows %s, with the units in their fixed order', (direction, quantity) => {
  const units = [
    { quantity, trucks: 3 },
    { quantity: '无计量', trucks: 2 },
  ]
  const groups = [
    { name: '散户', units },
    { name: '宏达', units: [] },
  ]
  expect(materialsOf({ materials: { 碎石: { unit } } }, direction)).toEqual([
    { title: '碎石', total: 0, groups },
  ])
})
