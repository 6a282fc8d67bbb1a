import { ask, jsbridge, succeeded, type LocationInfo } from '@/api/jsbridge'

/** A sample address for browsers, which have no native location service. */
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
export function phonePlaceOf({
  province,
  city,
  district,
  street,
  number,
  latitude,
  longitude,
}: LocationInfo) {
  const address = [province?.includes('市') ? '' : province, city, district, street, number].join('')
  return { address, city, latitude, longitude }
}

export type PhonePlace = ReturnType<typeof phonePlaceOf>

/** Where the phone is; nothing when it can't tell. A position may lack its address. */
export async function readAddress() {
  if (!window.trv_app) return phonePlaceOf(example)
  const reply = await ask(jsbridge.GetLocationInfo, undefined)
  const place = succeeded(reply) && reply?.data && phonePlaceOf(reply.data)
  if (place && (place.address || place.latitude)) return place
}
