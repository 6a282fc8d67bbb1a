/*
 * Turns amounts, distances and order states into display text.
 */
import { toNumber, type Id } from './loose'

/** An amount with thousands commas; one decimal becomes two, more stay. */
export function NumberFormat(amount: number | string | null | undefined) {
  if (!amount) return '0'
  const [whole, fraction] = String(amount).split('.')
  // A comma goes wherever the digits left form whole groups of three: 1234567.5 becomes
  // "1,234,567.50".
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',')
  return fraction ? `${grouped}.${fraction.padEnd(2, '0')}` : grouped
}

/** "800m", "1.25km" */
export function getDistance(distance?: Id) {
  const metres = toNumber(distance, 0)
  // Exactly 1000 still reads "1000m"; 1250 gives "1.25km".
  return metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`
}

const orderStatusTexts: Record<string, string> = {
  1: '未出场',
  3: '出场待确认',
  4: '已出场',
  5: '取消待确认',
  '-1': '已删除',
  '-2': '已取消',
}

export const orderStatus = (status: number | string) => orderStatusTexts[status] ?? ''
