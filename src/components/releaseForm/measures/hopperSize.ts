import { is, toNumber } from '@/utils/loose'
import { filterData } from '@/components/form/amount'

export const wrongHopperSize = '新增车斗大小范围为1到100方'

/** "10.50" → "10.5"; empty when no hopper has that size. */
export function hopperSize(text: string) {
  const size = toNumber(filterData(text, Infinity), 0)
  return size >= 1 && size <= 100 ? String(size) : ''
}

/** The size that a text adds to a site's list. Throws what is wrong with it. */
export function newHopperSize(text: string, listed: string[]) {
  if (!/^\d/.test(text)) throw { errmsg: '请输入数字' }
  const size = hopperSize(text)
  const start = parseFloat(text)
  if (!size || start < 1 || start > 100) throw { errmsg: wrongHopperSize }
  if (listed.some((other) => is(other, Number(size)))) throw { errmsg: '该车斗大小已存在，请重新添加' }
  return size
}
