/** The one reply to a native call. A phone sends success as the text "0". */
export interface BridgeReply<Data = unknown> {
  status: number | string
  errmsg?: string
  data: Data
}

export interface NativeMethod<Params, Reply> {
  (params: Params, callback?: (reply: Reply) => void): void
  /** Milliseconds after which `ask` stops waiting. */
  deadline?: number
}

type BridgeObject = Record<string, (...args: unknown[]) => unknown>

export function invoke(space: string, name: string, params: unknown, callback?: (reply: never) => void) {
  const { VITE_BRIDGE_OBJECT: object, VITE_BRIDGE_CALLBACK: register } = import.meta.env
  const bridge = (window as unknown as Record<string, BridgeObject | undefined>)[object]
  bridge?.invoke(space, name, { callback: callback && bridge[register](callback), params })
}

type Maker<Params, Reply> = (name: string) => NativeMethod<Params, Reply>

/** Declares a native method: `Params` is its argument, `Data` the reply's `data`, `More` the rest of it. */
export const method =
  <Params = object | void, Data = unknown, More = unknown>(): Maker<Params, BridgeReply<Data> & More> =>
  (name) =>
  (params, callback) =>
    invoke('system', name, params ?? {}, callback)

/** Adds a timeout. Not for calls that wait for the user, nor for writes that could still succeed after it. */
export const timed =
  <Params, Reply>(make: Maker<Params, Reply>, deadline = 3000): Maker<Params, Reply> =>
  (name) =>
    Object.assign(make(name), { deadline })

/** A native method that only reads, so it is safe to time out. */
export const read = <Params = object | void, Data = unknown>(deadline?: number) =>
  timed(method<Params, Data>(), deadline)

/** The timeout of reads that wait for GPS or the network. */
export const SLOW = 15000

/** Outside the native app the call is skipped. */
export const onlyInApp =
  <Params, Data = unknown>(): Maker<Params, BridgeReply<Data>> =>
  (name) =>
  (params, callback) => {
    if (window.trv_app) invoke('system', name, params, callback)
  }

/** A method that opens a native page. The phone requires a callback, so an empty one is the default. */
export const nativePage =
  <Params = object | void>(): Maker<Params, BridgeReply> =>
  (name) =>
  (params, callback = () => {}) =>
    invoke('system', name, params ?? {}, callback)

export function named<Table extends object>(table: Table) {
  return Object.fromEntries(Object.entries(table).map(([name, make]) => [name, make(name)])) as {
    [Name in keyof Table]: Table[Name] extends (name: string) => infer Method ? Method : never
  }
}
