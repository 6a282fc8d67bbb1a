import type { CaptainWorkConfig, TripFields } from '@/api/endpoints/carBoss'
import { parseJson } from '@/utils/json'
import { is, isOn } from '@/utils/loose'

export interface WorkSwitches {
  /** Drivers clock in with a photo. */
  photo: boolean
  /** Whether a supplementary trip needs a price; `ml` says the same of the mileage. */
  price: boolean
  ml: boolean
}

/** What the boss has never saved is off. */
export function switchesOf(record?: CaptainWorkConfig | null): WorkSwitches {
  const { price, ml } = parseJson<TripFields>(record?.config, {})
  return { photo: isOn(record?.is_photo), price: is(price, 1), ml: is(ml, 1) }
}

const flag = (on: boolean) => (on ? '1' : '0')

export const recordOf = ({ photo, price, ml }: WorkSwitches) =>
  ({ is_photo: flag(photo), config: JSON.stringify({ price: flag(price), ml: flag(ml) }) }) as const
