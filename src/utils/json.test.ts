/*
 * Checks that broken, empty, null or non-text input yields the fallback.
 */
import { expect, test } from 'vitest'
import { parseJson } from './json'

test.each([
  ['{"a":1}', { a: 1 }],
  ['{', {}],
  ['null', {}],
  ['', {}],
  [null, {}],
  [{ b: 2 }, {}],
])('the record in %j is %j', (text, record) => {
  expect(parseJson(text, {})).toEqual(record)
})
