/*
 * Turns a yard or a picked place into form fields and judges the form before it is saved. Missing
 * values become empty texts and coordinates become strings, so forms compare as text.
 */
import type { MaterialProject } from '@/api/endpoints/wareBoss'
import type { PickedAddress } from '@/api/jsbridge'
import { regionOf } from '@/composables/pickAddress'

export const yardForm = (yard: Partial<MaterialProject> = {}) => ({
  title: yard.title ?? '',
  address: yard.address ?? '',
  detailed_address: yard.detailed_address ?? '',
  lng: String(yard.lng ?? ''),
  lat: String(yard.lat ?? ''),
})

export type YardForm = ReturnType<typeof yardForm>

export const addressFields = (place: PickedAddress) => ({
  address: regionOf(place),
  detailed_address: place.township || place.address || '',
  lng: String(place.longitude ?? ''),
  lat: String(place.latitude ?? ''),
})

/** What keeps the form from being saved. `saved` is absent for a new yard. */
export function verifyStatus(form: YardForm, saved?: Partial<MaterialProject>) {
  // The first problem found is the one reported, so an empty title is not called too short.
  if (!form.title) return '请输入项目名称'
  if (form.title.length < 5) return '料场项目名称不少于5个汉字！'
  if (!form.address || !form.detailed_address) return '请将项目地址补充完整！'
  // Both sides pass through `yardForm`, which gives them the same key order and makes a null
  // latitude equal to ''.
  if (saved && JSON.stringify(yardForm(form)) === JSON.stringify(yardForm(saved))) return '暂无修改项！'
}
