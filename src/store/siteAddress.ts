import type { PickedAddress } from '@/api/jsbridge'
import type { SiteDetails } from '@/api/project'

type Id = number | string

/** An address from the phone's picker; its `type` tells it from a site. */
export type AddressChoice = PickedAddress & { type: string }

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
export function addressFields(record: SiteDetails | AddressChoice) {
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
