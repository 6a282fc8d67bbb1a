import dayjs from 'dayjs'
import { useUserStore } from '@/store/user'
import { isLostNetwork } from '@/utils/failure'
import { parseJson } from '@/utils/json'
import { listOf, type Id } from '@/utils/loose'
import { usePage } from './usePage'

/** How records of one kind are made, and found again. */
interface Creation<Sent, Row, Made> {
  send(sent: Sent): Promise<Made>
  /** Asks for the newest records. */
  newest(sent: Sent): Promise<Row[] | null | undefined>
  /** Whether a record holds what was sent. */
  isIt(row: NonNullable<Row>, sent: Sent): boolean
  /** Tells it from earlier, equal records. Left out only where there can be none, as with a new photo's path. */
  earlier?: {
    idOf(row: NonNullable<Row>): Id | undefined
    /** The newest records, if the page knows them. Otherwise they are asked for before the first try. */
    shown?(): NonNullable<Row>[] | undefined
  }
}

/** For `shown`, from a store: its list is also empty before it has been read. */
export const ifAny = <Row>(rows: Row[]) => (rows.length ? rows : undefined)

/** Where to look for a record of that day of the phone's: its date may be wrong. */
export const daysAround = (day: string) => [-2, 2].map((days) => dayjs(day).add(days, 'day').toDate())

const keyOf = (name: string, subject?: Id) => ['unanswered', name, subject, useUserStore().info.id].join('_')

/** Whether the user has sent the one record of this subject, and was not told if it was made. */
export const isUnanswered = (name: string, subject?: Id) =>
  Boolean(localStorage.getItem(keyOf(name, subject)))

/** What was sent and not answered yet. */
interface Try<Sent> {
  sent: Sent
  /** The ids of the records that were there before; absent if the server refused to tell. */
  earlier?: string[]
}

/**
 * Makes one record, however often its answer gets lost: it may have arrived all the same. So each try is noted
 * until it is answered. If a note is left, also by a killed app, the next try first looks for that record.
 */
export function useCreation<Sent extends object, Row, Made>(
  name: string,
  { send, newest, isIt, earlier }: Creation<Sent, Row, Made>,
) {
  const { visit } = usePage()
  /** The ids of all records that this page has seen. */
  const known = new Set<string>()
  let isSameVisit = () => false

  const idOf = (row: NonNullable<Row>) => String(earlier?.idOf(row))
  const remember = (rows: NonNullable<Row>[] = []) => rows.forEach((row) => known.add(idOf(row)))

  /** Nothing if the server refuses the list, which must not keep the user from sending. */
  async function read(sent: Sent) {
    try {
      return listOf(await newest(sent))
    } catch (failure) {
      if (isLostNetwork(failure)) throw failure
    }
  }

  /**
   * `subject`: what can have only one such record, as a ticket is used once. The record that is found is then
   * the right one, whatever the user has changed since.
   */
  return async (sent: Sent, subject?: Id) => {
    const isHere = visit()
    const key = keyOf(name, subject)
    const forget = () => localStorage.removeItem(key)
    const last = parseJson<Try<Sent> | undefined>(localStorage.getItem(key), undefined)
    const isRepeated = isSameVisit() && JSON.stringify(last?.sent) === JSON.stringify(sent)

    if (last) {
      const rows = await read(last.sent)
      const { earlier: before } = last
      if (!rows || !before) {
        forget()
        throw { errmsg: '无法确认上次提交是否成功，请核对后再试' }
      }
      remember(rows)
      const made = rows.find((row) => isIt(row, last.sent) && !before.includes(idOf(row)))
      if (made) {
        forget()
        if (subject || isRepeated) return made
        // It may be meant as another record, or as the same one: only the user knows.
        throw { errmsg: '上次提交的已成功，本次未提交，请核对后再试' }
      }
    }
    const present = !earlier || isRepeated ? [] : (earlier.shown?.() ?? (await read(sent)))
    remember(present)
    // The user has left meanwhile, and the page may now show something else.
    if (!isHere()) throw { errmsg: '已离开页面，未提交，请重试' }

    const attempt: Try<Sent> = { sent, earlier: earlier ? present && [...known] : [] }
    localStorage.setItem(key, JSON.stringify(attempt))
    isSameVisit = isHere
    try {
      const made = await send({ ...sent })
      forget()
      return made
    } catch (failure) {
      // A refusal is the server's reply; all else is an error. It may be due to the last try, arriving only now.
      const isRefused = !(failure instanceof Error)
      if (isRefused && !last) forget()
      throw failure
    }
  }
}
