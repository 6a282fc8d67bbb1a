const EMOJI_KINDS = [
  /[\ud83c-\ud83e][\udc00-\udfff](\u200d|\ufe0f)?/, // 😀
  /[\d*#]\ufe0f\u20e3|[\d#]\u20e3/, // 1️⃣
  /[\u203c-\u3299]\ufe0f\u200d?/, // ‼️
  /[\u2122-\u2b55]/, // ™ ❤
  /[\u303d\u00a9\u00ae\u3030]/, // © ®
]
const EMOJI = new RegExp(EMOJI_KINDS.map((kind) => kind.source).join('|'), 'g')

export const stripEmoji = (text: string) => text.replace(EMOJI, '')

export const hasNoEmoji = (text: string) => stripEmoji(text) === text

export const stripQuotes = (text: string) => text.replace(/['"\\]/g, '')

/**
 * What a field keeps of a typed text: no emoji and no blanks around it; on request no quotes, and no
 * white space at all.
 */
export function cleanText(text: string, { quotes = false, spaces = false } = {}): string {
  let kept = stripEmoji(text)
  if (quotes) kept = stripQuotes(kept)
  if (spaces) kept = kept.replace(/\s/g, '')
  return kept.trim()
}

/** For searches: "a01" finds A01. */
export const contains = (text: string | number | null | undefined, sought: string) =>
  String(text ?? '')
    .toUpperCase()
    .includes(sought.toUpperCase())

export const digitsOnly = (text: string) => text.replace(/\D/g, '')

/** Keeps a typed amount: one point, two decimals, and no more than `maxDigits` digits before the point. */
export function sanitizeDecimalInput(value: string | number, maxDigits = Infinity): string {
  const typed = String(value).replace(/[^\d.]/g, '')
  const [whole, ...decimals] = typed.replace(/^\.+/, '').split('.')
  if (whole.length > maxDigits) return '9'.repeat(maxDigits)
  return decimals.length ? `${whole}.${decimals.join('').slice(0, 2)}` : whole
}

export const integerPartOf = (value: string | number) => sanitizeDecimalInput(value).split('.')[0]

/** Shortens a text to a width, in which a Chinese character counts 2. `numLen` is the width of it all. */
export function truncateByWidth(text: string | null | undefined, limit = 32, ellipsis = true) {
  let numLen = 0
  let kept = ''
  for (const character of text ?? '') {
    numLen += /[\u4e00-\u9fa5]/.test(character) ? 2 : character.length
    if (numLen <= limit) kept += character
  }
  return { text: numLen > limit && ellipsis ? `${kept}...` : kept, numLen }
}

/** "orderSn" → "order_sn" */
export const camelToSnake = (text: string) => text.replace(/[A-Z]/g, '_$&').toLowerCase()

const DIGITS = '零一二三四五六七八九'

/** Spoken plates: "一二三" → "123"; 幺 and 两 are other words for 1 and 2. */
export const chineseDigitsToArabic = (text: string) =>
  text
    .replace(/幺/g, '一')
    .replace(/两/g, '二')
    .replace(/[零一二三四五六七八九]/g, (digit) => String(DIGITS.indexOf(digit)))

/** The version file is written with "\" in place of the "%" of escaped characters. */
export const decodeVersionText = (text: string) =>
  text
    .replace(/\\/g, '%')
    .replace(/%u([\da-f]{4})|%([\da-f]{2})/gi, (_, long, short) =>
      String.fromCharCode(parseInt(long ?? short, 16)),
    )
