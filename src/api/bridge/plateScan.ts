import { invoke, type BridgeReply, type NativeMethod } from './methods'
import type { Flag, PlateScan } from './records'

const key = 'receivedPlateScan'

/** The photo path of the last plate scan whose answer has arrived. */
export const receivedScanPath = () => localStorage.getItem(key)

type Scanner = NativeMethod<{ projectName?: string; notUploadnow?: Flag }, BridgeReply<PlateScan>>

/** The plate scan. It notes what arrives, because the phone keeps its last scan for a page that missed it. */
export const plateScan =
  () =>
  (name: string): Scanner =>
  (params, callback) =>
    invoke('system', name, params, (reply: BridgeReply<PlateScan>) => {
      callback?.(reply)
      if (reply?.data?.path) localStorage.setItem(key, reply.data.path)
    })
