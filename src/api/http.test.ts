/*
 * Checks how `http.send` writes parameters into the address, without sending a request.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { http } from './http'

afterEach(() => vi.restoreAllMocks())

test.each([
  [{ shift: { id: 'day', txt: '白班' } }, 'shift={"id":"day","txt":"白班"}'],
  [{ ids: [1, 2] }, 'ids[]=1&ids[]=2'],
  [{ diggerId: '', status: 0, projectId: undefined, plate: null }, 'diggerId=&status=0'],
])('%j is asked as %s', (params, query) => {
  const open = vi.spyOn(XMLHttpRequest.prototype, 'open')
  vi.spyOn(XMLHttpRequest.prototype, 'send').mockReturnValue()
  const { signal } = new AbortController()
  // Not awaited: the mocked `send` fires no event, so this promise never settles.
  void http.send({ method: 'get', url: 'http://main/days', params, headers: {}, timeout: 0, signal })
  // Decoded first, as `URLSearchParams` percent-encodes brackets, quotes and Chinese text.
  expect(decodeURIComponent(String(open.mock.calls[0][1]))).toBe(`http://main/days?${query}`)
})
