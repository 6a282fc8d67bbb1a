/*
 * Checks the printer, hands the ticket to the app and goes back a page, provided the user is still
 * on it. Both returned functions run the same steps; the second marks the print as a reprint,
 * which is also reported to the server.
 */
import { showToast } from 'vant'
import type { WorkRecord } from '@/api/endpoints/digMachine'
import { ask, jsbridge } from '@/api/jsbridge'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { buildWorkLogTicket } from '@/print/otherTickets/workLogTicket'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { latestOnly } from '@/utils/latestOnly'
import { is } from '@/utils/loose'

async function isPrinterReady() {
  // Asks for the state first and tries to open Bluetooth only if that isn't 1.
  for (const method of [jsbridge.getBluetoothState, jsbridge.openBluetooth])
    if (is((await ask(method, undefined))?.data?.state, 1)) return true
  return false
}

/** Prints a shift's ticket and leaves its page. The server counts the first print with the approval. */
export function useWorkLogPrint() {
  const { router, visit, onShown } = usePage()
  const { send, endPause } = useSending({ pause: 2000 })
  const newest = latestOnly()
  onShown(endPause)

  async function print(record: WorkRecord, isReprint: boolean) {
    if (!window.trv_app) return showToast('请在app操作')
    const isHere = visit()
    const isNewest = newest()
    const isReady = await isPrinterReady()
    // If another print began during the check, this one gives up, so that only the latest prints.
    if (!isNewest()) return
    if (!isReady) return showToast('打印机未连接，请连接后再打印')

    jsbridge.Print(buildWorkLogTicket(record))
    // Runs unawaited and ignores failure, so a lost report doesn't keep the user on the page.
    if (isReprint)
      useDiggerBossStore()
        .AC_diggerprintAttendance({ ...asker(), id: record.id })
        .catch(() => {})
    if (isHere()) router.back()
  }

  // Not awaited: a printer that never answers must not lock the button.
  const digggerPrintHandel = (record: WorkRecord, isReprint = false) =>
    send(() => void print(record, isReprint))

  return { digggerPrintHandel, digggerPrint: (record: WorkRecord) => digggerPrintHandel(record, true) }
}
