import type { PhoneState } from '../../world'
import { control } from '../world'

export const change = (changed: Partial<PhoneState>) => control('phone', changed)

/** Makes a truck the next one that the phone reads. */
export const putFirst = ({ plates }: PhoneState, plate: string) =>
  change({ plates: [plate, ...plates.filter((other) => other !== plate)] })

export const textOf = (event: Event) => (event.target as HTMLInputElement).value.trim()
