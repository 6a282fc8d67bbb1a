/*
 * Checks the table of plate prefixes: 356 entries, no prefix used twice, and keys that need the
 * full name, including "市".
 */
import { expect, test } from 'vitest'
import { cityPlatePrefixes } from './cityPlatePrefixes'

test('every place has plates of its own', () => {
  const prefixes = Object.values(cityPlatePrefixes)
  expect(prefixes).toHaveLength(356)
  expect(new Set(prefixes).size).toBe(356)
  expect(cityPlatePrefixes['深圳市']).toBe('粤B')
  expect(cityPlatePrefixes['巴音郭愣蒙古自治州']).toBe('新M')
  expect(cityPlatePrefixes['广州']).toBeUndefined()
})
