/*
 * Binds account, SMS and user endpoints to typed request functions. Each `post` call runs once,
 * when the module loads; the type arguments after it describe the request, then the reply's data,
 * then further reply fields. They vanish at runtime, so nothing here checks what a server really
 * returns.
 */
import { post } from '@/api/request'
import type { Id } from '@/utils/loose'

/**
 * Both members are optional, so callers must handle a reply without a code.
 */
export interface AccountReply {
  /** 200 succeeds. */
  response_code?: Id
  msg?: string
}

/**
 * Sending and verifying share this shape; verification repeats both fields and adds `code`.
 */
interface SmsRequest {
  mobile: string
  type: 'login' | 'logout'
}

/**
 * `as const` keeps the literal type 'info_API' instead of widening it to string; the four
 * `/terravo` calls share this object.
 */
const infoServer = { urlType: 'info_API' } as const

export const accountApi = {
  findMoreInf: post('/terravo/api/user/findMoreInf', infoServer)<
    { userId: Id },
    { name?: string; username?: string; avatar?: string } | null,
    AccountReply
  >,
  modifyMoreInf: post('/terravo/api/user/modifyMoreInf', infoServer)<
    { userId: Id; name?: string; avatar?: string },
    unknown,
    AccountReply
  >,
  resetPassword: post('/terravo/api/user/resetPassword', infoServer)<
    { userId: Id; oldPwd: string; newPwd: string },
    unknown,
    AccountReply
  >,
  /** `mobile` is the new number and `newMobile` the current one. */
  modifyMobile: post('/terravo/api/user/modifyMobile', infoServer)<
    { mobile: string; newMobile: string },
    unknown,
    AccountReply
  >,
  /** Status 0: the number is registered, -4: it is not. */
  isRegister: post('/api/user/isRegister')<{ mobile: string }>,
  sendSms: post('/api/sms/send')<SmsRequest>,
  smsVerify: post('/api/sms/verify')<SmsRequest & { code: string; getData?: '0' }>,
  driverInfo: post('/api/trucking/driverInfo')<object, { auths?: unknown; payee?: unknown } | null>,

  getCategorize: post('/api/user/getCategorize')<
    { roleId: Id },
    { title: string; problem?: { id: Id; title: string }[] }[]
  >,
  /** `content` is markup. */
  getProblemById: post('/api/user/getProblemById')<{ id: Id }, { title?: string; content?: string } | null>,
  problemList: post('/api/user/problemList')<object>,
  problemTypeAll: post('/api/user/problemTypeAll')<object>,
}
