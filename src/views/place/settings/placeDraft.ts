import type { PlaceDraft } from '@/api/endpoints/place'
import type { PickedAddress } from '@/api/jsbridge'
import { regionOf } from '@/composables/pickAddress'

export const draftOf = (site: PlaceDraft = {}) => ({
  ...site,
  title: site.title ?? '',
  address: site.address ?? '',
  BigAddress: site.BigAddress || site.city_path || '',
})

export function addressFields(picked: PickedAddress) {
  const { province = '', city = '', area = '' } = picked
  const address = picked.township || picked.city_path || ''
  const isMunicipality = province === city || city === area
  return {
    ...{ province, city, area, address },
    BigAddress: regionOf(picked),
    cityPath: area || (isMunicipality ? province : city) || province,
    detailedAddress: address,
    lng: String(picked.longitude ?? ''),
    lat: String(picked.latitude ?? ''),
  }
}

/** The fields in which a draft differs from the record that it was made of. */
export function changesIn(draft: PlaceDraft, saved: PlaceDraft): PlaceDraft {
  const fields = Object.keys(draft) as (keyof PlaceDraft)[]
  const changed = fields.filter((field) => JSON.stringify(draft[field]) !== JSON.stringify(saved[field]))
  return Object.fromEntries(changed.map((field) => [field, draft[field]]))
}

/** `saved` is absent for a new site. */
export function problemOf(draft: PlaceDraft, saved?: PlaceDraft) {
  if (!draft.title) return '请输入项目名称'
  if (draft.title.length < 5) return '渣土场项目名称不少于5个汉字！'
  if (!draft.dumper_company) return '请选择公司名称'
  if (!draft.BigAddress || !draft.address) return '请将项目地址补充完整！'
  if (saved && !Object.keys(changesIn(draft, saved)).length) return '暂无修改项！'
}

/** The parts of a region that is stored as one text; those that it doesn't name are empty. */
function regionParts(region: string) {
  const upTo = (end: string) => region.slice(0, region.lastIndexOf(end) + 1)
  const province = upTo('省')
  const city = upTo('市').slice(province.length)
  return { province, city, area: (upTo('区') || upTo('县')).slice(province.length + city.length) }
}

export const withCompany = (draft: PlaceDraft) => ({
  ...draft,
  dumpCompanyId: draft.dumper_company_id_FK,
  dumpCompany: draft.dumper_company,
})

export const bossChange = (site: PlaceDraft) => ({
  ...withCompany(site),
  projectId: site.id,
  muckPlaceId: site.id,
  city_path: site.BigAddress,
})

export function requestedChange({ detailedAddress: _picked, ...draft }: PlaceDraft) {
  // Not from `city_path`, which still holds the old address after a new one was picked.
  const named = regionParts(draft.BigAddress ?? '')
  return {
    ...draft,
    province: draft.province || named.province,
    city: draft.city || named.city,
    area: draft.area || named.area,
    lat: String(draft.lat ?? ''),
    lon: String(draft.lng ?? ''),
    manageCompany: draft.dumper_company,
    manageCompanyId: draft.dumper_company_id_FK,
    projectId: draft.id,
  }
}
