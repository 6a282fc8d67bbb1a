import { commonApi, type Contact } from '@/api/endpoints/common'
import type { SiteOrder } from '@/api/endpoints/order'
import { placeTicketApi, type NewPlaceOrder } from '@/api/endpoints/placeTicket'
import { jsbridge } from '@/api/jsbridge'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { useCreation } from '@/composables/useCreation'
import { passData, passThrough } from '@/store/passThrough'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useUserStore } from '@/store/user'
import { DMC_CUT } from '@/utils/local_key'
import { is, isOn, type Id } from '@/utils/loose'

/** How a truck is let in: with a soil ticket, or with the ticket of its building site. */
export interface Admission {
  title: string
  button: string
  /** The message for a refusal that has no text of its own. */
  fallback: string
  /** What keeps it from being sent, and the field that lacks it. */
  lack(order?: SiteOrder): { text: string; anchor?: string } | undefined
  send(order?: SiteOrder): Promise<unknown>
  /** How many steps back the page with the scan buttons is. */
  pagesBack(): number
}

const capturesPlates = () => isOn(usePlaceAdminStore().config.plateScan)
const asText = (paths: string[]) => (paths.length ? JSON.stringify(paths) : undefined)

function newPlaceOrder(linked?: SiteOrder): NewPlaceOrder {
  const { project, carWeight, newcarWeight } = usePlaceStore()
  const { place_id, useTicketInfo, plateCheck, extraImgPath } = usePlaceAdminStore()
  return {
    unloadingAreaId: place_id,
    ticketId: String(useTicketInfo.id),
    muckplaceId: String(project.id),
    buildingOrderSn: linked && String(linked.order_sn),
    weightLoad: carWeight,
    weightIn: newcarWeight,
    carPlateNumber: linked ? undefined : plateCheck.plateNumber,
    imgPaths: capturesPlates() ? asText(pathsOf(plateCheck.path)) : undefined,
    hopperImg: asText(pathsOf(extraImgPath.map(({ path }) => path))),
  }
}

const unloadTruck = passThrough(placeTicketApi.muckplaceUnLoading)

/** The two ways. A ticket that this user has taken already, without hearing of it, counts as taken now. */
export function useAdmissions() {
  const place = usePlaceStore()
  const admin = usePlaceAdminStore()
  const user = useUserStore()
  const isMe = (contact?: Contact) => contact?.username === user.info.name

  const redeem = useCreation('soilTicket', {
    send: (order: NewPlaceOrder) => admin.AC_Place_CreateOrder(order),
    async newest() {
      const serialNumber = admin.useTicketInfo.serial_number!
      return [await passData(placeTicketApi.ticketGetOne)({ serialNumber })]
    },
    isIt: ({ status, recipients_fk }) => is(status, 2) && isMe(recipients_fk),
  })
  const unload = useCreation('siteTicket', {
    send: unloadTruck,
    newest: ({ order_sn: orderSn = '' }) => passData(commonApi.carCountList)({ orderSn }),
    isIt: ({ muckplace_unloading }) => isMe(muckplace_unloading?.manager_user),
  })

  const bySoilTicket: Admission = {
    title: '土票扫描确认',
    button: '确认',
    fallback: '-',
    lack() {
      if (!admin.useTicketInfo.serial_number) return { text: '获取土票信息失败，请重新扫描土票' }
    },
    async send(linked) {
      const plate = admin.plateCheck
      const order = newPlaceOrder(linked)
      await redeem(order, order.ticketId)
      // Clear the plate only if it is still this truck's: the next one may have been scanned meanwhile.
      if (admin.plateCheck === plate) admin.Mu_Place_plateCheck({})
    },
    pagesBack: () => (capturesPlates() ? 2 : 1),
  }

  const bySiteTicket: Admission = {
    title: '小票扫描确认',
    button: '确认卸土',
    fallback: '操作失败',
    lack(order) {
      if (!order) return { text: '未扫描到工单!' }
      if (admin.place_id === '') return { text: '请选择卸土区域', anchor: 'area' }
    },
    send(order) {
      const unloading = {
        order_sn: order?.order_sn,
        weight_in: place.newcarWeight,
        muck_place_id: String(place.project.id),
        user_id: user.info.id,
        unloading_area_id: admin.place_id,
      }
      return unload(unloading, order?.order_sn)
    },
    pagesBack: () => 1,
  }
  return { bySoilTicket, bySiteTicket }
}

/** Only where this phone is set to do so. */
export function raiseBarrier(projectID: Id) {
  if (Number(localStorage.getItem(`${DMC_CUT}_${projectID}`)) > 0) jsbridge.openRoadgate({ projectID })
}
