import type { Contact } from '@/api/endpoints/common'
import type { SiteOrder } from '@/api/endpoints/order'
import { placeTicketApi, type NewPlaceOrder } from '@/api/endpoints/placeTicket'
import { jsbridge } from '@/api/jsbridge'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { fetchOrder } from '@/store/fetchOrder'
import { passData, passThrough } from '@/store/passThrough'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useUserStore } from '@/store/user'
import { DMC_CUT } from '@/utils/local_key'
import { is, type Id } from '@/utils/loose'

/** How a truck is let in. */
export interface Admission {
  title: string
  button: string
  /** The message for a refusal that has no text of its own. */
  fallback: string
  /** What keeps it from being sent, and the field that lacks it. */
  lack(order?: SiteOrder): { text: string; anchor?: string } | undefined
  send(order?: SiteOrder): Promise<unknown>
  /** Asks the server whether this user has let the truck in. */
  isIn(order?: SiteOrder): Promise<boolean>
  /** How many steps back the page with the scan buttons is. */
  pagesBack(): number
}

const isMe = (contact?: Contact) => contact?.username === useUserStore().info.name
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
    imgPaths: asText(pathsOf(plateCheck.path)),
    hopperImg: asText(pathsOf(extraImgPath.map(({ path }) => path))),
  }
}

const unloadTruck = passThrough(placeTicketApi.muckplaceUnLoading)
const readTicket = passData(placeTicketApi.ticketGetOne)

export const bySoilTicket: Admission = {
  title: '土票扫描确认',
  button: '确认',
  fallback: '-',
  lack() {
    if (!usePlaceAdminStore().useTicketInfo.serial_number) return { text: '获取土票信息失败，请重新扫描土票' }
  },
  send: (linked) => usePlaceAdminStore().AC_Place_CreateOrder(newPlaceOrder(linked)),
  async isIn() {
    const serialNumber = usePlaceAdminStore().useTicketInfo.serial_number!
    const ticket = await readTicket({ serialNumber })
    return is(ticket?.status, 2) && isMe(ticket?.recipients_fk)
  },
  // By the truck: the site's settings may have changed since it was scanned.
  pagesBack: () => (usePlaceAdminStore().plateCheck.plateNumber ? 2 : 1),
}

/** With the ticket of its building site. */
export const bySiteTicket: Admission = {
  title: '小票扫描确认',
  button: '确认卸土',
  fallback: '操作失败',
  lack(order) {
    if (!order) return { text: '未扫描到工单!' }
    if (usePlaceAdminStore().place_id === '') return { text: '请选择卸土区域', anchor: 'area' }
  },
  send(order) {
    const { newcarWeight, project } = usePlaceStore()
    return unloadTruck({
      order_sn: order?.order_sn,
      weight_in: newcarWeight,
      muck_place_id: String(project.id),
      user_id: useUserStore().info.id,
      unloading_area_id: usePlaceAdminStore().place_id,
    })
  },
  isIn: async (order) => isMe((await fetchOrder(order?.order_sn))?.muckplace_unloading?.manager_user),
  pagesBack: () => 1,
}

/** Only where this phone is set to do so. */
export function raiseBarrier(projectID: Id) {
  if (Number(localStorage.getItem(`${DMC_CUT}_${projectID}`)) > 0) jsbridge.openRoadgate({ projectID })
}
