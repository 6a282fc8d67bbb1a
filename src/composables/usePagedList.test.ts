/*
 * Checks how `usePagedList` moves through its pages when replies are late, fail or overlap.
 * `pagedList` records each request in `asked` with the means to settle it, so a test decides the
 * order of the replies. The page numbers asked for, from `pages`, show where the list went on, and
 * `rows` shows what it kept.
 */
import { expect, test, vi } from 'vitest'
import { usePagedList } from './usePagedList'

/** A list whose pages come when the test says so. */
function pagedList() {
  const asked: { page: number; answer(page: object | null): void; fail(failure: unknown): void }[] = []
  const list = usePagedList<unknown>(
    (page) => new Promise((answer, fail) => asked.push({ page, answer, fail })),
  )
  // The argument `loading` is evaluated before the body runs, so the newest entry in `asked` is
  // the request that this call has just made.
  function answer(loading: Promise<boolean>, page: object | null) {
    asked[asked.length - 1].answer(page)
    return loading
  }
  return { ...list, asked, answer, pages: () => asked.map(({ page }) => page) }
}

test('a page that was asked for before a reload is dropped', async () => {
  const { rows, reload, loadNext, asked, answer, pages } = pagedList()
  await answer(reload(), { data: ['old 1'] })
  const stale = loadNext()
  await answer(reload(), { data: ['new 1'] })
  // The old page 2 comes after the reload has finished. `load` returns before it touches the rows
  // or the page number, so the next request is again for page 2.
  asked[1].answer({ data: ['old 2'] })
  await stale
  await answer(loadNext(), { data: ['new 2'] })
  expect(rows.value).toEqual(['new 1', 'new 2'])
  expect(pages()).toEqual([1, 2, 1, 2])
})

test('kept rows stay through a failure, until the first page replaces them', async () => {
  const { rows, state, failure, reload, loadNext, asked, answer, pages } = pagedList()
  await answer(reload(), { data: ['old'] })
  const failing = reload({ keep: true })
  // The failure leaves the next page at 1, so `loadNext` repeats the first page and its reply
  // replaces the kept row.
  asked[1].fail(new Error('Network Error'))
  expect(await failing).toBe(false)
  expect([rows.value, state.value, failure.value]).toEqual([['old'], 'failed', '网络信号差，请检查!'])
  expect(await answer(loadNext(), { data: ['new'] })).toBe(true)
  expect([rows.value, pages()]).toEqual([['new'], [1, 1, 1]])
})

test('a reload that keeps the rows reads them all again, and after a failure from the start', async () => {
  const { rows, reload, loadNext, asked, answer, pages } = pagedList()
  await answer(reload(), { data: ['old 1', 'old 2'] })
  await answer(loadNext(), { data: ['old 3', 'old 4'] })
  // Four rows are to be replaced and page 1 brings two, so the same load goes on to page 2. Rows
  // and page number are set only after the last page, so a failure in between loses both new
  // pages' progress but no old row.
  const reloading = reload({ keep: true })
  asked[2].answer({ data: ['new 1', 'new 2'] })
  // The second request follows only once the first reply has been handled.
  await vi.waitUntil(() => asked[3])
  asked[3].fail(new Error('Network Error'))
  await reloading
  const again = loadNext()
  asked[4].answer({ data: ['new 1', 'new 2'] })
  await vi.waitUntil(() => asked[5])
  expect(rows.value).toEqual(['old 1', 'old 2', 'old 3', 'old 4'])
  await answer(again, { data: ['new 3', 'new 4'] })
  await answer(loadNext(), { data: ['new 5'] })
  expect(rows.value).toEqual([1, 2, 3, 4, 5].map((row) => `new ${row}`))
  expect(pages()).toEqual([1, 2, 1, 2, 1, 2, 3])
})

test('a row that others have moved to the next page shows once, and the rows below it still come', async () => {
  const { rows, state, reload, loadNext, answer } = pagedList()
  // An id of 0 or a missing id doesn't identify a row, so equal ones all stay.
  const nameless = [{ id: 0 }, { id: 0 }, { plate: '粤B1' }, { plate: '粤B1' }]
  await answer(reload(), { data: [{ id: 5 }, { id: 4 }], total: 7 })
  await answer(loadNext(), { data: [{ id: 5 }, { id: '4' }], total: 9 })
  // Seven rows of 9 are there by now, so the list isn't finished. Only the empty page after it
  // ends the list.
  await answer(loadNext(), { data: [{ id: 3 }, ...nameless], total: 9 })
  expect(state.value).toBe('idle')
  await answer(loadNext(), { data: [], total: 9 })
  expect(rows.value).toEqual([{ id: 5 }, { id: '4' }, { id: 3 }, ...nameless])
  expect(state.value).toBe('finished')
})

// One row of 20, with page 2 still allowed, leaves the list open, and so do a null total and an
// empty last page, which set no limit. A null row isn't counted, and limits may be texts: '1' ends
// the list after one row or one page.
test.each([
  [{ data: ['a'], total: 20, last_page: 2 }, 'idle'],
  [{ data: ['a'], total: null, last_page: '' }, 'idle'],
  [{ data: ['a', null], total: '1' }, 'finished'],
  [{ data: { 7: 'a' }, last_page: '1' }, 'finished'],
  [{ data: [], total: 20, last_page: 2 }, 'finished'],
  [null, 'finished'],
])('after the first page %j the list is %s', async (page, after) => {
  const { state, reload, answer } = pagedList()
  await answer(reload(), page)
  expect(state.value).toBe(after)
})
