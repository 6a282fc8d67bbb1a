/*
 * Runs the scans at the gate, for soil tickets, site tickets and plates. Each waits through `hear`
 * and `lookUp`, which throw once the scan is outdated, so the code after them runs only for the
 * current truck. A scan returns the address of the next page, or nothing after a refusal or a
 * cancelled step. What that page needs goes into a store before the address is returned.
 */
import { commonApi } from '@/api/endpoints/common'
import { jsbridge, type QrCode } from '@/api/jsbridge'
import { smartPlateCheck } from '@/api/plateCheck'
import { scanQrCode } from '@/api/scanQrCode'
import { scanTicket } from '@/components/orders/link/ticketCode'
import type { CarInfo } from '@/components/plates/carInfo'
import { scanPlate } from '@/components/plates/scanPlate'
import type { Decision, PlateDialogs } from '@/components/plates/usePlateDecision'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { GO_BACK_PRO_VIEW_TAB_STR } from '@/utils/local_key'
import { isOn, listOf } from '@/utils/loose'
import type { Scan, Waiting } from './useScans'
import { NO_SITE_ORDER, siteTicketRefusal, soilTicketRefusal, tell, unreadable } from './verdicts'

/** A sample ticket code for browsers, which have no scanner. */
const sampleCode = { batchNumber: '00701000001', indexNumber: '30' }

const readSoilTicket = async () => (window.trv_app ? scanQrCode({ type: '2' }) : sampleCode)

/**
 * A code with content is looked up by the part before the first "&", so "T1&x" asks for "T1". One
 * without content is looked up by batch and number.
 */
function getScan_qrCodeData({ content, batchNumber, indexNumber }: QrCode) {
  const admin = usePlaceAdminStore()
  return content
    ? admin.AC_Place_ticketGetOne({ serialNumber: content.split('&')[0] })
    : admin.AC_Place_ticketManualGetOne({ batchNumber, ticketNumber: indexNumber })
}

/** A soil ticket, which the lookup makes the one in use. */
export const scan_qrcode: Scan = async ({ hear, lookUp }) => {
  const code = await hear(readSoilTicket())
  if (!code) return tell(unreadable)
  const refusal = soilTicketRefusal(await lookUp(getScan_qrCodeData(code)), usePlaceStore().project.id)
  return refusal ? tell(refusal) : '/placeAdmin/ticketCheck'
}

/** The ticket that a building site has printed. */
export const scan_order: Scan = async (waiting) => {
  const orderSn = await waiting.hear(scanTicket())
  // An undefined reading ends the scan without a message.
  if (orderSn !== undefined) return getOrderInfo(orderSn, waiting)
}

async function getOrderInfo(orderSn: string, { lookUp }: Waiting) {
  const place = usePlaceStore()
  // Empties the order first, so that a failed scan does not leave the last truck's order in the
  // store.
  place.MU_Place_get_orderDetail({})
  if (!isOn(orderSn)) return tell('未扫描到工单!')

  const reply = await lookUp(commonApi.carCountList({ orderSn }))
  // A reply with another status counts as an empty list, and so ends in the same refusal as an
  // unknown order.
  const [order] = reply.status === 0 ? listOf(reply.data) : []
  const refusal = order ? siteTicketRefusal(order) : NO_SITE_ORDER
  if (refusal) return tell(refusal)
  // Stored only after the refusals, so the next page never gets an order that was turned down
  // here.
  place.MU_Place_get_orderDetail(order)
  localStorage.setItem(GO_BACK_PRO_VIEW_TAB_STR, '1')
  return '/placeAdmin/ticketCheck?type=unloading_soil'
}

type Confirm = PlateDialogs['confirm']

/** Only a plate that neither the phone nor the server knows has to be confirmed. */
async function auxiliarySmartPlate(carInfo: CarInfo, waiting: Waiting, confirm: Confirm): Promise<Decision> {
  // The empty object is truthy: without the app the plate always has to be confirmed, just with no
  // further data.
  const doubt = window.trv_app ? await waiting.lookUp(smartPlateCheck(carInfo.plateNumber)) : {}
  return doubt ? waiting.hear(confirm({ carInfo, ...doubt })) : { plate: carInfo.plateNumber }
}

export async function scan_carPlate(waiting: Waiting, confirm: Confirm): ReturnType<Scan> {
  const carInfo = await waiting.hear(scanPlate({ projectName: usePlaceStore().project.title ?? '' }))
  if (!carInfo?.plateNumber) return tell('未识别到出牌，请重新扫描车牌')
  // Spoken before the confirmation, so this is the plate as read, not as corrected.
  jsbridge.speak({ speakContent: carInfo.plateNumber })

  const { plate, rescan } = await auxiliarySmartPlate(carInfo, waiting, confirm)
  // Starts over with the same `waiting`, so a newer scan or leaving the page still ends it.
  if (rescan) return scan_carPlate(waiting, confirm)
  // Neither a plate nor a new scan was chosen, so the truck goes no further.
  if (!plate) return
  // The decided plate must come last, to replace the one that was read.
  usePlaceAdminStore().Mu_Place_plateCheck({ ...carInfo, plateNumber: plate })
  return '/placeAdmin/plateCheck'
}
