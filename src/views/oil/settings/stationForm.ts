/*
 * Holds the rules of the form for a fuel station: filling it from a loaded station, finding what
 * is missing, telling whether anything was changed, and making the record to send. `problemOf` has
 * to pass before `recordOf`, which takes a company for granted.
 */
import type { FuelStation } from '@/api/endpoints/oil'
import type { Id } from '@/utils/loose'

/** The place is filled only by a pick during this visit. `region` is what the address row shows. */
export const stationForm = (showPrice: number, station?: FuelStation | null) => ({
  title: station?.title ?? '',
  region: station?.area ?? '',
  address: station?.address ?? '',
  cityPath: station?.city_path ?? '',
  company: station?.manage_company ?? undefined,
  showPrice,
  place: { province: '', city: '', area: '', lon: '' as Id, lat: '' as Id },
})

export type StationForm = ReturnType<typeof stationForm>

/**
 * Gives the first problem in the order of the checks, or `undefined` if there is none.
 */
export function problemOf({ title, company, region, place, address }: StationForm, isNew: boolean) {
  if (!title.trim()) return '请输入油站名称'
  if (title.length < 5) return '油站名称不少于5个汉字！'
  if (!company) return '请选择公司名称'
  // An existing station may keep its loaded region; a new one needs a picked province or city.
  if (!region || (isNew && !place.province && !place.city)) return '请将油站地址补充完整！'
  if (!address.trim()) return '请将油站详细地址补充完整！'
}

/**
 * Without a loaded company the form counts as changed. Companies are compared by title.
 */
export const isUnchanged = (form: StationForm, loaded: StationForm) =>
  !!loaded.company &&
  loaded.company.title === form.company?.title &&
  (['title', 'region', 'address', 'showPrice'] as const).every((field) => form[field] === loaded[field])

export const recordOf = ({ title, address, company, place, showPrice }: StationForm, userId: Id) => ({
  manageCompany: company!.id,
  manageCompanyId: company!.id,
  userId,
  title,
  address,
  ...place,
  showPrice,
})
