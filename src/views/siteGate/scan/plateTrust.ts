interface Reading {
  plate: string
  /** The phone or the server has seen the plate at this site before. */
  isKnown: boolean
  /** Trucks are released without a gatekeeper. */
  isAutomatic: boolean
  /** Where only listed trucks may leave: their plates. */
  allowed?: string[]
}

/** Whether so many signs at most make the difference between two plates: then it may be the same truck. */
export const isMisread = (plate: string, other: string, signs = 2) =>
  plate.length === other.length &&
  Array.from(plate).filter((sign, place) => sign !== other[place]).length <= signs

/** Whether a plate is taken as it was read; else the user looks at it. */
export function isTrusted({ plate, isKnown, isAutomatic, allowed }: Reading) {
  if (!plate) return false
  return isKnown ? !allowed || allowed.includes(plate) : isAutomatic && !allowed
}
