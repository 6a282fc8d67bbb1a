import { ask, jsbridge, succeeded, type LocationInfo } from '@/api/jsbridge'

/** Browsers know no address. */
const example: LocationInfo = {
  province: '广东省',
  city: '深圳市',
  district: '南山区',
  street: '科苑路',
  number: '15号',
  latitude: 22.5405,
  longitude: 113.9446,
}

/** A municipality comes as the province and again as the city. */
function placeOf({ province, city, district, street, number, latitude, longitude }: LocationInfo) {
  const address = [province?.includes('市') ? '' : province, city, district, street, number].join('')
  return { address, city, latitude, longitude }
}

export type PhonePlace = ReturnType<typeof placeOf>

/** Where the phone is; nothing when it can't tell. */
export async function readAddress() {
  if (!window.trv_app) return placeOf(example)
  const reply = await ask(jsbridge.GetLocationInfo, undefined)
  if (succeeded(reply) && reply?.data) return placeOf(reply.data)
}
