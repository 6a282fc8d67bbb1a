/*
 * Binds server paths for app settings, upload credentials, spreadsheet upload and picture text
 * recognition to the types of their requests and, where given, replies.
 */
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'
import type { Period } from './common'

/**
 * The type arguments vanish at compile time and check no reply, so a caller has to handle null and
 * absent fields, such as `Credentials`, itself.
 */
export const servicesApi = {
  appConfig: post('/api/app/config', { timeout: 5000 })<
    object,
    { amap?: { web_key?: string; web_sert?: string } } | null
  >,

  ossAccessToken: post('/api/uploader/accessToken')<
    void,
    { Credentials?: { AccessKeyId: string; AccessKeySecret: string; SecurityToken: string } } | null
  >,
  getUploadParams: post('/api/uploader/getUploadParams')<
    object,
    { policy?: string; signature?: string; accessKeyId?: string } | null
  >,
  uploadExcel: post('/api/order/uploadExcel')<
    Period & { userId: Id; file: string; title: string; createTime: string; projectId: Id; roleId: Id }
  >,

  getBaiDuOcr: post('/api/ocr/getBaiDuOcr')<
    { type: 5; image: string },
    { words_result?: { words: string }[] } | null
  >,
}
