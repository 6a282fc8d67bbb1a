import { http, type HttpReply } from './http'
import { loginExpired } from './session'

/** The envelope of every reply. Status 0 is success; `errmsg` is meant for the user. */
export interface ApiReply<Data = unknown> {
  status: number
  errmsg?: string
  data: Data
}

/** What list endpoints answer to `isPage` 1; with `isPage` 0 they answer the bare rows. */
export interface PagedList<Row> {
  current_page: number
  last_page: number
  total: number
  to?: number
  data: Row[]
}

/** The server was reached, but answered with an HTTP error. */
class HttpError extends Error {
  constructor(readonly reply: HttpReply) {
    super(`服务器出错(${reply.code})，请稍后再试`)
  }
}

export interface CallOptions {
  /** The server: the material yard's, the information server, or (absent) the main one. */
  urlType?: 'ware_API' | 'info_API'
  /** Milliseconds until the call fails. */
  timeout?: number
  /** A newer call to the same address cancels this one while it is pending. */
  isCancelToken?: boolean
  /** Only calls with the same key cancel each other. */
  cancelKey?: string
  /** Receives a `cancel` function that aborts this call. */
  holder?: { cancel?: () => void }
}

export interface RequestOptions extends CallOptions {
  url: string
  method: 'post' | 'get'
  data?: object
  params?: object
}

const pendingRequests = new Map<string, AbortController>()

function baseUrl(urlType: CallOptions['urlType']) {
  const { PRO_api, PRO_ware_api, PRO_info_api } = window.AppBaseConfig
  return { ware_API: PRO_ware_api, info_API: PRO_info_api, main: PRO_api }[urlType ?? 'main']
}

// Headers can't carry Chinese, and a phone's name may hold some.
const headerText = (text: string) => text.replace(/[\u0100-\uffff]+/g, encodeURIComponent)

function headers(url: string, token: string | null) {
  return {
    ...(!url.includes('/terravo/api/') && {
      webVersion: window.webVersion || '4',
      platformInfo: headerText(window.platformInfo ?? ''),
    }),
    ...(token && { Authorization: `bearer ${token}` }),
  }
}

/** Gives the request's abort signal, fired by `holder.cancel()` or by a newer call with the same key. */
function abortable(key: string, { isCancelToken, cancelKey = '', holder }: CallOptions) {
  const call = new AbortController()
  if (holder) holder.cancel = () => call.abort()
  if (isCancelToken) {
    pendingRequests.get(key + cancelKey)?.abort()
    pendingRequests.set(key + cancelKey, call)
  }
  return call.signal
}

/** Resolves with whatever envelope the server answers; rejects when there is no answer or an HTTP error. */
export async function request<Data>(options: RequestOptions): Promise<ApiReply<Data>> {
  const { method, timeout = 20000 } = options
  const url = baseUrl(options.urlType) + options.url
  const token = localStorage.getItem('TOKEN')
  const key = `${method}&${url}`
  const signal = abortable(key, options)
  const [data, params] = [options.data, options.params].map((record) => record && { ...record, _version_: 4 })

  const call = { method, url, data, params, timeout, headers: headers(url, token), signal }
  const reply = await http.send(call).catch((error) => {
    throw signal.aborted ? new Error(key) : error
  })
  const { code, body } = reply
  // A 401 for an old token must not sign out a user who has logged in again since.
  if (code === 401 && token === localStorage.getItem('TOKEN')) loginExpired.value = true
  if (code < 200 || code >= 300) throw new HttpError(reply)
  return body as ApiReply<Data>
}

/** Sends `Req`; the reply holds `Data` as its `data`, and `More` beside it. */
type Send = <Req extends object | void = object, Data = unknown, More = unknown>(
  record: Req,
  more?: CallOptions,
) => Promise<ApiReply<Data> & More>

/** Exists only at type level, so that the simulated servers can be checked against path and server. */
export interface Address<Path, Server> {
  address?: [Path, Server]
}

const endpoint =
  (method: RequestOptions['method'], member: 'data' | 'params') =>
  <Path extends string, Server extends CallOptions['urlType'] = undefined>(
    url: Path,
    options?: CallOptions & { urlType?: Server },
  ) =>
    ((record, more) => request({ url, method, [member]: record ?? undefined, ...options, ...more })) as Send &
      Address<Path, Server>

/** One line of an endpoint table: `login: post('/api/user/login')<LoginRequest, User>`. */
export const post = endpoint('post', 'data')
export const get = endpoint('get', 'params')
/** A POST without a body: its fields travel in the address. */
export const postQuery = endpoint('post', 'params')
