import type { BridgeReply, NativeMethod, jsbridge } from '@/api/jsbridge'
import type { ApiReply } from '@/api/request'
import type { ServerUser } from '@/api/endpoints/user'
import type { Call, PhoneState } from '../world.ts'
import type { Storage } from './storage.ts'

type Answer<Method> =
  Method extends NativeMethod<infer Params, infer Reply>
    ? (params: Params) => Reply | void | Promise<Reply | void>
    : never

/** Every native method of the app: one that the phone lacks is a type error. Most only succeed. */
export type NativeMethods = { [Name in keyof typeof jsbridge]: Answer<(typeof jsbridge)[Name]> }

/** What surrounds the phone: the page in a browser, or a unit test. */
export interface Surroundings {
  /** Follows what the panel or a test sets. */
  state: PhoneState
  change: (state: Partial<PhoneState>) => void
  storage: Storage
  /** The phone's own requests to the main server; rejects without a network. */
  server: (path: string, data: object) => Promise<ApiReply>
  screen: Screen
  /** Everybody who can sign in. */
  people: () => Promise<ServerUser[]>
  report: (call: Call) => void
  /** Calls a function that the page has put on the window. */
  page: (callback: string, ...args: unknown[]) => unknown
}

export interface Screen {
  /** Offers a list; nothing when the user leaves it. */
  choose: <T>(title: string, options: [label: string, value: T][]) => Promise<T | undefined>
  /** Says what a real phone would open. */
  show: (title: string, text?: string) => void
  /** Goes back to the start page, as when a native view is closed. */
  home: () => void
  /** A picture of the web as a data URL. */
  download: (url: string) => Promise<string>
}

export const ok = <Data, More = unknown>(data: Data, more?: More) =>
  ({ status: '0', errmsg: '', data, ...more }) as BridgeReply<Data> & More

export const no = (errmsg: string, status = '1'): BridgeReply<never> => ({
  status,
  errmsg,
  data: undefined as never,
})
