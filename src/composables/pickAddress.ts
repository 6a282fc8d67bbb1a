import { ask, jsbridge, succeeded, type PickedAddress } from '@/api/jsbridge'

/** A sample address for browsers, which have no native map picker. */
const example: PickedAddress = {
  province: '广东省',
  city: '深圳市',
  area: '南山区',
  township: '粤海街道科苑路15号',
  longitude: 113.9446,
  latitude: 22.5405,
}

/** A place from the phone's map; null when the user picks none. */
export async function pickAddress(params?: { title: string }): Promise<PickedAddress | null> {
  if (!window.trv_app) return example
  const reply = await ask(jsbridge.selectAddress, params)
  return (succeeded(reply) && reply?.data?.[0]) || null
}

/** The region as people write it: a municipality is named once. */
export const regionOf = ({ province, city, area }: Pick<PickedAddress, 'province' | 'city' | 'area'>) =>
  (province === city || city === area ? [province, area] : [province, city, area]).join('')
