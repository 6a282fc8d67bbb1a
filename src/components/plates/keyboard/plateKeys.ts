/** The keys that are shown for one box of a plate, and those of them that are disabled. */
export interface PlateKeys {
  keys: string[]
  off?: string[]
}

const provinces = Array.from('粤京冀沪津晋蒙辽吉黑苏浙皖闽赣鲁豫鄂湘桂琼渝川贵云藏陕甘青宁新临')
const digits = Array.from('1234567890')
/** Plates have no I and O, which look like digits. */
const letters = Array.from('ABCDEFGHJKLMNPQRSTUVWXYZ')

export const hongKongKeys: PlateKeys = { keys: [...digits, ...letters] }

/** A province, a letter, then both letters and digits. */
export const mainlandKeys = (box: number): PlateKeys =>
  box === 0 ? { keys: provinces } : { keys: [...digits, ...letters], off: box === 1 ? digits : [] }

/** The characters that may end a plate. */
export function plateEndings([province, letter]: string[], box: number, offerAll: boolean): string[] {
  if (box < 6) return []
  if (offerAll) return ['港', '澳', '学']
  return province + letter === '粤Z' ? ['港', '澳'] : ['学']
}

/** Like `mainlandKeys`, plus the ending characters and temporary plates ("临"), which have only digits. */
export function allPlateKeys(box: number, endings: string[], isTemporary: boolean): PlateKeys {
  if (box === 0) return { keys: provinces }
  const others = [...letters, ...endings]
  return { keys: [...digits, ...others], off: isTemporary ? others : mainlandKeys(box).off }
}
