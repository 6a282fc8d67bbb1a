import dayjs from 'dayjs'
import type { Id } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'
import { randomString } from '@/utils/randomString'
import { servicesApi } from './endpoints/services'
import { ask, jsbridge } from './jsbridge'

/** A file in the object storage; `filePath` is what records keep. */
export interface UploadResult {
  status: 0
  data: { filePath: string; url?: string }
  msg: 'ok'
}

const region = 'oss-cn-shenzhen'
const bucket = 'terravo'
/** Small parts: copying a part into its request blocks the main thread. */
const partSize = 200 * 1024

/** `file.type` is used as the file's extension. */
function objectKey(file: File, directory: string, name?: string) {
  const extension = file.type.includes('pdf') ? 'pdf' : file.type
  return `web/${directory}${name || file.name}.${extension}`
}

/** Uploads with temporary credentials. `directory` ends in "/"; `onProgress` is given fractions of 1. */
export async function ossUpload(
  file: File,
  directory: string,
  onProgress?: (fraction: number) => void,
  name?: string,
): Promise<UploadResult> {
  const reply = await servicesApi.ossAccessToken()
  const rights = reply.data?.Credentials
  if (reply.status !== 0 || !rights) throw reply

  const filePath = objectKey(file, directory, name)
  try {
    const { default: OssClient } = await import('ali-oss')
    const client = new OssClient({
      region,
      bucket,
      accessKeyId: rights.AccessKeyId,
      accessKeySecret: rights.AccessKeySecret,
      stsToken: rights.SecurityToken,
      secure: true,
    })
    await client.multipartUpload(filePath, file, { progress: onProgress, partSize })
  } catch {
    throw { status: -1, url: '', objectKey: '', msg: '上传出错了' }
  }
  return { status: 0, data: { filePath }, msg: 'ok' }
}

/** The storage explains a refusal in XML. */
const refusal = (body: string, status: number) =>
  /<Message>([^<]+)/i.exec(body)?.[1] || body || `上传失败(${status})`

/** Uploads with a form that the server has signed. */
export async function ossFormUpload(file: File, key: string): Promise<UploadResult> {
  const reply = await servicesApi.getUploadParams({})
  if (!reply) throw new Error('获取OSS上传签名失败')
  if (reply.status !== 0 || !reply.data) throw reply
  const { policy, signature, accessKeyId } = reply.data
  if (!policy || !signature || !accessKeyId) throw new Error('OSS上传签名不完整')

  const form = new FormData()
  form.append('key', key)
  form.append('policy', policy)
  form.append('OSSAccessKeyId', accessKeyId)
  form.append('signature', signature)
  form.append('success_action_status', '200')
  form.append('file', file)
  const response = await fetch(`https://${bucket}.${region}.aliyuncs.com`, { method: 'POST', body: form })
  if (!response.ok) throw new Error(refusal(await response.text(), response.status))
  return { status: 0, data: { filePath: key, url: hostedUrl(key) }, msg: 'ok' }
}

/** A new storage path for a photo that the phone uploads. */
export const makeUploadPath = () => `uploader/${dayjs().format('YYYYMMDD')}/${randomString(13)}.png`

/** Leaves the upload to the phone. A picture that isn't Base64 yet is encoded first. */
export function uploadNativeImage(userId: Id, picture: string, path: string, isBase64 = true) {
  jsbridge.uploadPic({ userId, pic: isBase64 ? picture : btoa(picture), path })
  return path
}

/** Like `uploadNativeImage`, but waits for the phone's reply. */
export async function uploadNativeImageAsync(userId: Id, picture: string, path: string) {
  const pic = picture.startsWith('data:image') ? picture : `data:image/png;base64,${picture}`
  await ask(jsbridge.uploadPic, { userId, pic, path })
  return path
}
