import type { Phone } from './phone'

type Members = Record<string, unknown>
const members = window as unknown as Members

/** Calls a function that the app has put on the window. */
export const callPage = (name: string, ...args: unknown[]) =>
  (members[name] as ((...args: unknown[]) => unknown) | undefined)?.(...args)

interface NativeCall {
  params?: unknown
  callback?: (reply: unknown) => void
}

/** Puts the phone where the app looks for the native bridge. */
export function installBridge(phone?: Phone) {
  members[import.meta.env.VITE_BRIDGE_OBJECT] = phone && {
    /** The short form passes a text, and after it the callback. */
    invoke(_space: string, name: string, call: NativeCall | string, done?: NativeCall['callback']) {
      const { params, callback } = typeof call === 'string' ? { params: call, callback: done } : call
      void phone.invoke(name, params, callback)
    },
    [import.meta.env.VITE_BRIDGE_CALLBACK]: (handler: unknown) => handler,
  }
}
