import { closeDeviceSocketsExcept } from '@/api/deviceSockets'
import { usePlaceStore } from '@/store/place'

/** Connects the selected site's weighbridge unless it is switched off, and closes all other devices. */
export function linkWeighbridge() {
  const place = usePlaceStore()
  place.AC_place_admin_get_colseConnect()
  closeDeviceSocketsExcept([place.scaleAddress ?? ''])
  place.AC_place_admin_connect_wagonIn()
}

/** The choice is kept on this phone. A link that is switched on begins anew. */
export function switchWeighbridge(isOn: boolean) {
  const place = usePlaceStore()
  place.AC_place_admin_set_colseConnect({ key: 'placeWagonIn', value: !isOn })
  place.placeWagonIn.ws?.close()
  place.AC_place_admin_connect_wagonIn()
}
