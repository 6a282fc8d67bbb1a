/*
 * Tests both routes into the object storage and the hand-over of a photo to the phone.
 * `answerWith` sets the server's reply, while `ali-oss`, `fetch` and the native bridge are
 * replaced by fakes, so nothing leaves the machine. Because `put` is shared by the tests of
 * `ossUpload`, it is reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answerWith } from './testServer'
import { ossFormUpload, ossUpload, uploadNativeImageAsync } from './upload'

/**
 * `vi.mock` is moved above the imports, so the spy that its factory uses must be hoisted as well.
 */
const put = vi.hoisted(() => vi.fn())
vi.mock('ali-oss', () => ({
  default: class {
    multipartUpload = put
  },
}))

const rights = { AccessKeyId: 'id', AccessKeySecret: 'secret', SecurityToken: 'token' }
const signed = { policy: 'policy', signature: 'signature', accessKeyId: 'id' }

beforeEach(() => {
  vi.stubGlobal('AppBaseConfig', { imgUrl: 'https://img.example.com/' })
  put.mockReset()
})

// An explicit name wins over the file's own, and a type containing "pdf" is cut to that:
// "application/pdf" named "ticket" ends as "ticket.pdf".
test.each([
  { type: 'xlsx', name: undefined, key: 'web/exportExcel/orders.xlsx' },
  { type: 'application/pdf', name: 'ticket', key: 'web/exportExcel/ticket.pdf' },
])('a file is put under $key', async ({ type, name, key }) => {
  answerWith({ Credentials: rights })
  const file = new File(['rows'], 'orders', { type })
  const result = await ossUpload(file, 'exportExcel/', undefined, name)
  expect(result).toEqual({ status: 0, data: { filePath: key }, msg: 'ok' })
  expect(put).toHaveBeenCalledWith(key, file, expect.anything())
})

test('an upload without rights, or that breaks off, is reported', async () => {
  const file = new File(['rows'], 'orders', { type: 'xlsx' })
  answerWith(null, -1)
  await expect(ossUpload(file, '')).rejects.toMatchObject({ status: -1, data: null })
  expect(put).not.toHaveBeenCalled()

  // With rights granted the upload itself starts, and its "offline" error is replaced by the fixed
  // refusal object below.
  answerWith({ Credentials: rights })
  put.mockRejectedValue(new Error('offline'))
  const refused = { status: -1, url: '', objectKey: '', msg: '上传出错了' }
  await expect(ossUpload(file, '')).rejects.toEqual(refused)
})

// The first message entry is taken in either letter case; a body without one is shown whole, and
// an empty body leaves only the status, 403.
test.each([
  ['<Error>\n<message>Policy expired.</message><Message>2</Message></Error>', 'Policy expired.'],
  ['no entry', 'no entry'],
  ['', '上传失败(403)'],
])('the storage refuses a form with %j', async (body, message) => {
  answerWith(signed)
  vi.stubGlobal('fetch', async () => new Response(body, { status: 403 }))
  await expect(ossFormUpload(new File(['picture'], 'me.jpg'), 'avatar/1.jpg')).rejects.toThrow(message)
})

test('a form carries its signature before the file', async () => {
  answerWith(signed)
  const post = vi.fn(async (_url: string, _request: { body: FormData }) => new Response())
  vi.stubGlobal('fetch', post)
  const key = 'avatar/1.jpg'
  const { data } = await ossFormUpload(new File(['picture'], 'me.jpg'), key)
  expect(data).toEqual({ filePath: key, url: 'https://img.example.com/avatar/1.jpg' })
  // `FormData` keeps the order of appending. The storage ignores fields that follow the file, so
  // `file` has to stay last.
  const fields = [...post.mock.calls[0][1].body.keys()]
  expect(fields).toEqual(['key', 'policy', 'OSSAccessKeyId', 'signature', 'success_action_status', 'file'])

  // An empty signature counts as missing and stops the upload before the form is built.
  answerWith({ ...signed, signature: '' })
  await expect(ossFormUpload(new File([], 'me.jpg'), key)).rejects.toThrow('OSS上传签名不完整')
})

test.each([
  ['data:image/jpeg;base64,aGk=', 'data:image/jpeg;base64,aGk='],
  ['aGk=', 'data:image/png;base64,aGk='],
])('the phone is given %s as %s', async (picture, pic) => {
  // Calls back at once, since the path is returned only after the phone's reply.
  const invoke = vi.fn(
    (_space: string, _method: string, { callback }: { callback: (reply: object) => void }) =>
      callback({ status: '1' }),
  )
  vi.stubGlobal('trv_app', true)
  vi.stubGlobal(import.meta.env.VITE_BRIDGE_OBJECT, {
    [import.meta.env.VITE_BRIDGE_CALLBACK]: (handler: unknown) => handler,
    invoke,
  })
  expect(await uploadNativeImageAsync(5, picture, 'uploader/1.png')).toBe('uploader/1.png')
  const params = { userId: 5, pic, path: 'uploader/1.png' }
  expect(invoke).toHaveBeenCalledWith('system', 'uploadPic', expect.objectContaining({ params }))
})
