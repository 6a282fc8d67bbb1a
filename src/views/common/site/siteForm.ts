import type { StaffUser } from '@/api/endpoints/user'
import { regionOf } from '@/composables/pickAddress'
import type { noAddress } from '@/store/project/siteAddress'

export type SiteForm = ReturnType<typeof noAddress>

export const bossLabel = ({ username, mobile }: StaffUser) => `${username ?? ''}（${mobile ?? ''}）`

/** What has to be chosen besides the address. */
export interface Choices {
  /** The earthwork company. */
  company: boolean
  /** The boss for whom an administrator creates the site. */
  boss: boolean
}

/** What keeps a site from being saved; empty when nothing does. */
export function problemOf(form: SiteForm, needed: Choices, boss?: StaffUser) {
  const title = form.title.trim()
  if (!title) return '请输入项目名称'
  if (title.length < 5) return '工地项目名称不少于5个汉字！'
  if (!regionOf(form) || !form.address) return '请将项目地址补充完整！'
  if (needed.company && !form.dumperCompanyId) return '请选择土方单位！'
  if (needed.boss && !boss) return '请选择工地老板'
  return ''
}

/** A new position with the same address is no change. */
export const isChanged = (form: SiteForm, saved: SiteForm) =>
  (['title', 'address', 'cityPath', 'dumperCompanyId'] as const).some((field) => form[field] !== saved[field])

/** What every request that saves a site holds. */
export const siteFields = ({
  title,
  lon,
  lat,
  address,
  province,
  city,
  area,
  dumperCompanyId,
}: SiteForm) => ({
  title,
  lng: lon,
  lat,
  address,
  province,
  city,
  area,
  dumperCompanyId,
})
