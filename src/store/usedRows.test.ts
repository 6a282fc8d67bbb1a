/*
 * Checks that the two row lists of a site load independently and that rows of one site never show
 * under another. A small stand-alone store takes the place of the real one, and each test settles
 * the requests by hand, in the order it wants to examine.
 */
import { expect, test } from 'vitest'
import type { ApiReply } from '@/api/request'
import { noRows, placeRows, readRows, type MarkedRows } from './usedRows'

/** A store whose server answers when the test says so. */
function siteLists() {
  // One entry per request, in the order of asking, so `answer(2, …)` settles the third.
  const waiting: ((reply: ApiReply<string[]>) => void)[] = []
  const ask = readRows<string>(() => new Promise((answer) => waiting.push(answer)), 'SET')
  const store = {
    ...noRows<string>(),
    SET(rows?: MarkedRows<string>) {
      Object.assign(store, placeRows(rows))
    },
  }
  return {
    clear: () => store.SET(),
    shown: () => ({ used: [...store.selectlist], others: [...store.unselectlist] }),
    read: (projectId: number, status: 0 | 1) => ask.call(store, { projectId, status }),
    answer: (question: number, data: string[], status = 0) => waiting[question]({ status, data }),
  }
}

test('the lists in use and not in use fill side by side, and are emptied together', async () => {
  const { clear, shown, read, answer } = siteLists()
  const both = [read(7, 1), read(7, 0)]
  // Answered in reverse: rows are placed by the status asked for, not by arrival.
  answer(1, ['north'])
  answer(0, ['south'])
  await Promise.all(both)
  expect(shown()).toEqual({ used: ['south'], others: ['north'] })

  clear()
  expect(shown()).toEqual({ used: [], others: [] })
})

test('a site never shows the rows of another', async () => {
  const { shown, read, answer } = siteLists()
  const first = read(7, 1)
  answer(0, ['of 7'])
  await first

  const late = read(7, 1)
  const refused = read(8, 1)
  expect(shown().used).toEqual([])
  answer(2, [], -1)
  await expect(refused).rejects.toMatchObject({ status: -1 })
  // Site 7's answer was overtaken by the request for site 8, so it is dropped even though that one
  // failed.
  answer(1, ['of 7'])
  await late
  expect(shown().used).toEqual([])
})
