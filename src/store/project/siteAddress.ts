import type { PickedAddress } from '@/api/jsbridge'
import { projectApi, type SiteDetails } from '@/api/endpoints/project'
import { latestOnly } from '@/utils/latestOnly'
import type { Id } from '@/utils/loose'

/** An address from the phone's picker; its `type` tells it from a site. */
type AddressChoice = PickedAddress & { type: string }

const text = (value?: Id | null) => String(value ?? '')

export const noAddress = () => ({
  id: '',
  title: '',
  lon: '',
  lat: '',
  cityPath: '',
  address: '',
  province: '',
  city: '',
  area: '',
  dumperCompanyId: '',
  dumperCompanyName: '',
})

const isChoice = (record: SiteDetails | AddressChoice): record is AddressChoice =>
  'type' in record && Boolean(record.type)

/** What a record fills in of the form: a site all of it, a picked address only the place. */
function addressFields(record: SiteDetails | AddressChoice) {
  if (isChoice(record)) {
    const { longitude, latitude, township, address, province, city, area } = record
    return {
      lon: text(longitude),
      lat: text(latitude),
      address: text(township || address),
      province: text(province),
      city: text(city),
      area: text(area),
    }
  }
  const { id, title, city_path, dumper_company, lng, lat, address, addressArr } = record
  const [province, city, area] = addressArr ?? []
  return {
    id: text(id),
    title: text(title),
    lon: text(lng),
    lat: text(lat),
    cityPath: text(city_path),
    address: text(address),
    province: text(province),
    city: text(city),
    area: text(area),
    dumperCompanyId: text(dumper_company?.id),
    dumperCompanyName: text(dumper_company?.title),
  }
}

/** Part of the site store: the form for a site's name, address and earth-moving company. */
export const siteAddressState = () => ({ siteInformation: noAddress() })

type Form = ReturnType<typeof siteAddressState>

const newest = latestOnly()

function fillForm(this: Form, record?: SiteDetails | AddressChoice | null) {
  // Clearing the form also discards a pending site request, which would fill it in again.
  if (!record) newest()
  this.siteInformation = record ? { ...this.siteInformation, ...addressFields(record) } : noAddress()
}

export const siteAddressActions = {
  MU_change_pro_address: fillForm,
  MU_set_dumpercompany(this: Form, { id, title }: { id: Id; title: string }) {
    this.siteInformation.dumperCompanyId = String(id)
    this.siteInformation.dumperCompanyName = title
  },
  async AC_getProjectInfo(this: Form, query: { projectId: Id }) {
    const isNewest = newest()
    const reply = await projectApi.getProjectInfo(query).catch((error) => {
      if (isNewest()) fillForm.call(this)
      throw error
    })
    if (reply.status !== 0) throw reply
    if (isNewest()) fillForm.call(this, reply.data)
    return reply.data
  },
}
