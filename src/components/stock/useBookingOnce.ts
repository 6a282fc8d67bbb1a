import { onDeactivated } from 'vue'
import { usePage } from '@/composables/usePage'
import { directionWords, type Booking, type Direction } from './booking'

/** What a booking is recognised by among the records. */
export interface Booked {
  amount: number
  remark?: string | null
  create_time?: string
}

export interface Ledger {
  save(booking: Booking): Promise<unknown>
  /** The newest records of these days. */
  read(direction: Direction, days: Date[]): Promise<Booked[]>
}

type Dated = Pick<Booked, 'create_time'>

const newestTime = (records: Dated[]) =>
  records
    .map(({ create_time }) => create_time ?? '')
    .sort()
    .at(-1) ?? ''

/**
 * Makes retries of a booking safe: a request without an answer may still have arrived, so a retry first
 * looks for it among the records. `shownToday` gives today's records if the page has them, so that an
 * earlier, equal booking isn't mistaken for it.
 */
export function useBookingOnce(ledger: Ledger, shownToday: () => Dated[] | undefined) {
  const { visit } = usePage()
  const tried = new Map<string, { day: Date; after: string }>()
  onDeactivated(() => tried.clear())

  return async (booking: Booking) => {
    const { direction, remark } = booking
    const amount = Number(booking.amount)
    const key = [direction, amount, remark].join()
    const earlier = tried.get(key)
    const day = earlier?.day ?? new Date()
    const read = () => ledger.read(direction, [day, new Date()])
    const isHere = visit()

    const after = earlier?.after ?? newestTime(shownToday() ?? (await read()))
    const isThisOne = (record: Booked) =>
      record.amount === amount && record.remark === remark && newestTime([record]) > after

    if (!earlier || !(await read()).some(isThisOne)) {
      // The user has left during the check, and the page may now show another stock: don't save.
      if (!isHere()) throw { errmsg: `${directionWords[direction]}未提交，请重试` }
      tried.set(key, { day, after })
      await ledger.save(booking)
    }
    tried.delete(key)
  }
}
