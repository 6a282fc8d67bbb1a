import { toNumber } from '@/utils/loose'
import { filterData } from '@/components/form/amount'

export const wrongHopperSize = '新增车斗大小范围为1到100方'

/** "10.50" → "10.5"; empty when no hopper has that size. */
export function hopperSize(text: string) {
  const size = toNumber(filterData(text, Infinity), 0)
  return size >= 1 && size <= 100 ? String(size) : ''
}
