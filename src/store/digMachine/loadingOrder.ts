/*
 * Turns the store's state into a loading order and passes it on. buildLoadingOrder copies what it
 * needs at the moment of the call, so later changes to the form don't reach an order under way.
 * handOver then gives it to the phone or the server and settles with their answer.
 */
import { digMachineApi, type DiggerLoading } from '@/api/endpoints/digMachine'
import { jsbridge, succeeded, type BridgeReply } from '@/api/jsbridge'
import { isOn } from '@/utils/loose'
import type { UserInfo } from '@/store/user'
import { timeText } from '@/utils/time'
import type { LoadingPhoto, State } from './state'

/**
 * Pictures without a path, or with an empty one, are left out.
 */
const pathsOf = (photos: LoadingPhoto[]) => photos.map(({ path }) => path).filter(Boolean)

export function buildLoadingOrder(state: State, user: UserInfo): DiggerLoading {
  const { orderInfo, diggerInfo } = state
  const { digger_id, digger_related: machine, buildingproject_related: site } = diggerInfo
  // Thrown before anything is sent, so a failed call leaves no partial order behind.
  if (!digger_id || !machine?.number || !user.id) throw new Error('a loading needs a machine and its driver')

  // The plate in picToPlate goes before the one in orderInfo, and with neither the field is
  // undefined. An empty weight becomes null. The transport mark is added only when the boss's
  // config allows it and the state holds exactly 1; otherwise the key is absent, not 0.
  return {
    car_plate_number: state.picToPlate.plate || orderInfo.plateNumber || undefined,
    car_plate_number_img: orderInfo.path,
    remark: orderInfo.remark,
    projectTitle: site?.title ?? '',
    diggerDriverName: user.name,
    diggerDriverMobile: String(user.mobile),
    userId: String(user.id),
    roleId: String(user.selectedRole),
    imgUrl: orderInfo.imgUrl,
    pathUrl: JSON.stringify({
      diggerIn: [orderInfo.imgUrl, ...pathsOf(state.scenePicture)],
      weightometerUrl: pathsOf(state.weighPicture),
    }),
    diggerId: String(digger_id),
    diggerNumber: String(machine.number),
    projectId: site?.id ?? '',
    create_time: timeText(),
    attendanceId: state.WorkingInfo.id,
    mucktype_id: String(state.mucktype_id),
    mucktype_title: String(state.mucktype_title),
    projectMucktypeId: String(state.site_mucktype_id),
    projectMucktypeTitle: String(state.site_mucktype_title),
    cartype_id: String(state.cartype_id),
    cartype_title: String(state.cartype_title),
    hopper_id: String(state.hopper_id),
    hopper_title: String(state.hopper_title),
    hopper: String(state.site_hopper),
    weight: state.weight || null,
    ...(isOn(state.bossConfig.onSiteTransport) && state.on_site_transport === 1 && { on_site_transport: 1 }),
  }
}

/** In the app the phone stores and uploads the order; a browser posts it to the server itself. */
export const handOver = (order: DiggerLoading) =>
  new Promise<BridgeReply>((resolve, reject) => {
    // A refusal rejects with the reply itself, so callers can read its status and message. A
    // request lost on the way rejects with the request's own error.
    const settle = (reply: BridgeReply) => (succeeded(reply) ? resolve(reply) : reject(reply))
    jsbridge.uploadDiggerOrder(order, settle)
    if (!window.trv_app) digMachineApi.diggerDiggerIn(order).then(settle, reject)
  })
