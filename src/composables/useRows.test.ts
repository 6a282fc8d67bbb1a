/*
 * Checks that `useRows` turns null, arrays with gaps and keyed objects into plain arrays, and
 * keeps a refused request apart from an empty list.
 */
import { expect, test } from 'vitest'
import { useRows } from './useRows'

const row = { id: 1 }

test.each([
  [null, []],
  [[null, row], [row]],
  [{ 3: row }, [row]],
])('the data %j is the list %j', async (data, rows) => {
  const list = useRows(async () => ({ status: 0, data: data as unknown[] }))
  expect(await list.reload()).toBe(true)
  expect(list.data.value).toEqual(rows)
})

test('a refusal is no empty list', async () => {
  // The empty array alone would look like a success; the status makes it a failure.
  const list = useRows(async () => ({ status: -1, errmsg: '无权查看', data: [] }))
  expect(await list.reload()).toBe(false)
  expect(list.failure.value).toBe('无权查看')
})
