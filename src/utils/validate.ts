export const isValidMobile = (text: string) => /^1\d{10}$/.test(text.trim())

/** Also checks that the prefix is one that the operators use. */
export const isValidMobileStrict = (text: string) =>
  /^1(3\d|4[014-9]|5[0-35-9]|6[2567]|7[0-8]|8\d|9[0-35-9])\d{8}$/.test(text.trim())

const PLATE_START = '[京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领][A-Z]'
const SERIAL = '[A-HJ-NP-Z0-9]'
const PLATE_ENDS = [
  '[0-9]{5}[DF]', // large electric vehicles
  `[DF]${SERIAL}[0-9]{4}`, // small ones
  `${SERIAL}{4}(${SERIAL}|[挂学警港澳使领])`,
]
const PLATE = new RegExp(`^${PLATE_START}(${PLATE_ENDS.join('|')})$`)

export const isValidPlate = (text: string) => PLATE.test(text)

const BIRTHDAY = '(0[0-9]|1[0-2])([012][0-9]|3[01])'
const OLD_ID_CARD = new RegExp(`^[1-9][0-9]{7}${BIRTHDAY}[0-9]{3}$`)
const ID_CARD = new RegExp(`^[1-9][0-9]{5}[1-9][0-9]{3}${BIRTHDAY}[0-9]{3}[0-9Xx]$`)
const ID_WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** Identity cards have 18 characters, the last of which checks the others; old ones have 15 digits. */
export function isValidIdCard(text: string): boolean {
  if (OLD_ID_CARD.test(text)) return true
  if (!ID_CARD.test(text)) return false
  const sum = ID_WEIGHTS.reduce((total, weight, i) => total + weight * Number(text[i]), 0)
  return '10X98765432'[sum % 11] === text[17].toUpperCase()
}
