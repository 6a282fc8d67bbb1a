/*
 * Gives the stock page one interface for two order models whose requests and record fields differ.
 * A `StockBook` reads a page of records, books a change, reduces a record to its amount, remark
 * and time, and names the function for its texts. `cardBook` serves stations with card orders,
 * `oldBook` those whose attendants record the orders. Both look up the selected station at the
 * moment of the call, so one has to be selected first.
 */
import type { OilStockRecord, StockHistoryEntry } from '@/api/endpoints/oil'
import type { dayRange } from '@/components/calendar/ranges'
import type { Booked, Booking, RecordsTab } from '@/components/stock/booking'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { entryTexts, recordTexts } from './records'

/**
 * `type` is sent as `material_type`, and 1 is what `recordTexts` recognises as urea, so these
 * numbers must agree with it.
 */
export const fuel = {
  type: 0,
  title: '油',
  balance: 'reperOil',
  labels: ['库存油量(L)', '总入库油量(L)'],
  quantity: '油量（L）',
  noun: '油量',
} as const

export const urea = {
  type: 1,
  title: '尿素',
  balance: 'reperUrea',
  labels: ['库存尿素(kg)', '总入库尿素(kg)'],
  quantity: '尿素量（kg）',
  noun: '尿素量',
} as const

export type Material = typeof fuel | typeof urea
/**
 * Has the fields of both models, so that either book fits the interface; each reads its own, such
 * as `volume` or `stock_cost`.
 */
export type StockRow = StockHistoryEntry & OilStockRecord

type Query = ReturnType<typeof dayRange> & { page: number }

/** How a station of one order model keeps its stock. */
interface StockBook {
  /** The direction that the calendar requests its marks for, under each tab. */
  directions: Record<RecordsTab, string | undefined>
  read(tab: RecordsTab, query: Query, material: Material): Promise<StockPage>
  book(booking: Booking, material: Material): Promise<unknown>
  booked(record: StockRow): Booked
  texts: typeof entryTexts | typeof recordTexts
}

interface StockPage {
  data: StockRow[]
  lastPage?: number
  total?: number
}

/**
 * The codes run opposite to those of `oldBook`, where 1 is out and 2 is in. Mixing them up would
 * turn a delivery into a withdrawal.
 */
const cardTypes = { all: '', in: 1, out: 2 } as const

export const cardBook: StockBook = {
  directions: { all: undefined, in: '1', out: '2' },
  texts: entryTexts,
  booked: ({ volume, remark, create_time }) => ({ amount: Number(volume), remark, create_time }),
  // Takes no material, because this model's request has no field for one.
  read(tab, query) {
    const oil = useOilStore()
    return oil.AC_getStockHistory({ oilId: oil.selectedOil.id, ...query, type: cardTypes[tab] })
  },
  book({ direction, amount, remark }) {
    const oil = useOilStore()
    return oil.AC_changeStork({
      oilId: oil.selectedOil.id,
      remark,
      volume: amount,
      type: cardTypes[direction],
    })
  },
}

export const oldBook: StockBook = {
  directions: { all: '', in: '2', out: '1' },
  texts: recordTexts,
  booked: ({ stock_cost, remarks, create_time }) => ({
    amount: Number(stock_cost),
    remark: remarks,
    create_time,
  }),
  read(tab, query, material) {
    const oil = useOilStore()
    // The actions are only referred to here; the one for the tab is called below. Pinia keeps them
    // bound to their store, so they work apart from it.
    const lists = {
      all: oil.AC_getStocktList,
      in: oil.AC_getInOilStocktList,
      out: oil.AC_getOutOilStocktList,
    }
    return lists[tab]({
      oilproject_id_FK: oil.selectedOil.id,
      material_type: material.type,
      ...query,
      inType: [0, 1, 2],
    })
  },
  // The amount is sent with two decimals, so "50" becomes "50.00". With `in_type` 0 and, for
  // outgoing stock, `out_type` 1, `recordTexts` later labels the record as booked by hand.
  book({ direction, amount, remark }, material) {
    const oil = useOilStore()
    const userId = useUserStore().info.id
    return oil.AC_changeStork({
      userId,
      user_id_FK: userId,
      userrole_id_FK: Role.oilBoss,
      material_type: material.type,
      oilproject_id_FK: oil.selectedOil.id,
      operator_id_FK: userId,
      stock_cost: Number(amount).toFixed(2),
      change_type: direction === 'out' ? 1 : 2,
      remarks: remark,
      in_type: 0,
      out_type: direction === 'out' ? 1 : '',
    })
  },
}
