/*
 * Checks that three truck queries pass their `timeout` on to the HTTP client, with `http.send`
 * mocked so that no server is needed.
 */
import { expect, test, vi } from 'vitest'
import { carApi } from './car'
import { http } from '@/api/http'
import { orderApi } from './order'

const car = { plateNumber: '粤B12345', projectId: 7 }

// `sent` is the expected body: `plateNumberCheck` takes `timeout` out of it, the other two post it
// beside the plate.
test.each([
  { ask: carApi.carStatusByOrder, timeout: 10000, sent: { ...car, timeout: 10000 } },
  { ask: orderApi.latestTime, timeout: 1000, sent: { ...car, timeout: 1000 } },
  { ask: carApi.plateNumberCheck, timeout: 3000, sent: car },
])(
  'the gate waits for no answer longer than the $timeout ms it asked for',
  async ({ ask, timeout, sent }) => {
    vi.stubGlobal('AppBaseConfig', { PRO_api: '' })
    const server = vi.spyOn(http, 'send').mockResolvedValue({ code: 200, body: { status: 0 } })
    await ask({ ...car, timeout })
    expect(server).toHaveBeenCalledWith(expect.objectContaining({ timeout, data: { ...sent, _version_: 4 } }))
  },
)
