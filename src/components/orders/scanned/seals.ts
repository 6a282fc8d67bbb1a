import type { SiteOrder } from '@/api/endpoints/order'
import { is, toNumber } from '@/utils/loose'

/** The status stamps shown for a scanned ticket. `printNumber` is the one in its QR code. */
export function sealsOf({ amount, status, finance_done }: SiteOrder, printNumber = '') {
  const isReprint = toNumber(amount, 0) > 1 && parseFloat(printNumber) > 1
  const seals = [
    isReprint && {
      text: '补打',
      note: `第${printNumber.replace(/\D/g, '')}次打印 共${amount}次`,
      colour: 'bad',
    },
    is(status, -1) && { text: '已删除', colour: 'bad' },
    is(status, -2) && { text: '已取消', colour: 'warn' },
    is(finance_done, 1) && { text: '已结算', colour: 'good' },
  ]
  return seals.filter((seal) => !!seal)
}
