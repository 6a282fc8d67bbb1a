/*
 * Checks the load text of an order and the export from orders to an uploaded file, with the
 * storage client and the server's answer faked. `put` takes the place of the upload, so a test can
 * make it fail or look at the file it was given. The last test runs two failing exports in a row,
 * so its failure count goes from 1 to 2.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, test, vi } from 'vitest'
import { exportOrdersExcel, loadOf } from './exportOrders'
import type { SiteOrder } from '@/api/endpoints/order'
import { answerWith } from '@/api/testServer'

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs `put`.
 */
const put = vi.hoisted(() => vi.fn())
vi.mock('ali-oss', () => ({
  default: class {
    multipartUpload = put
  },
}))

const order = (fields: Partial<SiteOrder>): SiteOrder => ({
  id: 1,
  order_sn: 'LXD0007',
  car_plate_number: '粤B12345',
  ...fields,
})

beforeEach(() => {
  vi.stubGlobal('AppBaseConfig', {})
  put.mockReset()
  answerWith({ Credentials: {} })
})

// A volume above 0 wins over the weights; otherwise 30.5 and 12.25 give 18.25 in either order.
test.each([
  [{ carhopper: 12, in_weight: 30, out_weight: 10 }, '12方'],
  [{ carhopper: '0', in_weight: '30.5', out_weight: 12.25 }, '18.25吨'],
  [{ carhopper: 0, in_weight: 12.25, out_weight: 30.5 }, '18.25吨'],
  [{ carhopper: 0, in_weight: 0, out_weight: 0 }, ''],
])('the load of %j is %j', (fields, load) => {
  expect(loadOf(order(fields))).toBe(load)
})

test.each([[[order({})]], [[]]])('the file of %j is uploaded and reported', async (data) => {
  const [uploadSuccessCallback, failureCallback] = [vi.fn(), vi.fn()]
  await exportOrdersExcel({ data, name: '十月', title: '工地数据', uploadSuccessCallback, failureCallback })

  const filePath = `web/exportExcel/${dayjs().format('YYYYMMDD')}/十月.xlsx`
  const createTime = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
  const reported = { status: 0, data: { filePath, fileName: '工地数据', createTime }, msg: 'ok' }
  expect(uploadSuccessCallback).toHaveBeenCalledExactlyOnceWith(reported)
  expect(put.mock.calls[0][1].size).toBeGreaterThan(1000)
  expect(failureCallback).not.toHaveBeenCalled()
})

test('an export that ends without a file says so', async () => {
  const [uploadSuccessCallback, failureCallback] = [vi.fn(), vi.fn()]
  const callbacks = { data: [order({})], uploadSuccessCallback, failureCallback }
  put.mockRejectedValue(new Error('offline'))
  await exportOrdersExcel(callbacks)
  expect(failureCallback).toHaveBeenCalledTimes(1)

  // Forgets the first export's calls too, so the check on `put` below covers the second alone.
  put.mockReset()
  vi.stubGlobal(
    'File',
    class extends File {
      get size() {
        // Exactly 5 * 1024 * 1024, the smallest size that is refused.
        return 5242880
      }
    },
  )
  await exportOrdersExcel(callbacks)
  expect(failureCallback).toHaveBeenCalledTimes(2)
  expect(document.body.textContent).toContain('上传文件不能大于5M')
  expect(put).not.toHaveBeenCalled()
  expect(uploadSuccessCallback).not.toHaveBeenCalled()
})
