/*
 * Passes each scale's reading to the store of its place. `getWeight` finds the scale by type,
 * reports the link first and then the weight in kilograms. Unknown types are ignored.
 */
import { useOrderStore } from '@/store/order'
import { usePlaceStore } from '@/store/place'
import { useWareAdminStore } from '@/store/wareAdmin'
import { parseWeighbridgeWeight } from '@/utils/weighbridge'

interface Reading {
  type: number | string
  /** The scale's link state. */
  connect: number | string
  /** Kilograms; or the frame of a scale that the page reads itself. */
  weight?: number | string
}

interface Scale {
  link(connect: Reading['connect']): void
  weigh(kilograms: number): void
}

/**
 * Gives a function, so that the store is fetched at each reading and not while the module loads,
 * when Pinia may not be active yet.
 */
const site = (type: 'in' | 'out') => (): Scale => {
  const order = useOrderStore()
  return { link: order.MU_get_WagonStatus, weigh: (value) => order.MU_get_carWeight({ type, value }) }
}

const yard = (type: 'in' | 'out') => (): Scale => {
  const ware = useWareAdminStore()
  return {
    link: (data) => ware.MU_Ware_set_WagonStatus({ type, data }),
    weigh: (data) => ware.MU_Ware_set_carWeight({ type, data }),
  }
}

/** The scales that report here, by type. */
const scales: Record<string, () => Scale> = {
  1: site('in'),
  2: site('out'),
  3: yard('in'),
  4: yard('out'),
  6: () => {
    const place = usePlaceStore()
    return { link: place.MU_Place_get_WagonStatus, weigh: place.MU_Place_get_carWeight }
  },
  7: () => {
    const place = usePlaceStore()
    return { link: place.MU_Place_get_new_WagonStatus, weigh: place.MU_Place_new_get_carWeight }
  },
}

function kilograms(weight: Reading['weight']) {
  const text = String(weight)
  // Only text with a plus sign is read as a frame. A missing weight becomes `NaN`.
  return text.includes('+') ? parseWeighbridgeWeight(text) : Number(text)
}

export function getWeight(reading?: Reading) {
  const scale = reading && scales[reading.type]?.()
  if (!scale) return
  scale.link(reading.connect)
  const weight = kilograms(reading.weight)
  // Zero, negative and `NaN` all fail this test, so the store isn't given a new weight.
  if (weight > 0) scale.weigh(weight)
}
