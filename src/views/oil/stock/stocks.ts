import type { OilStockRecord, StockHistoryEntry } from '@/api/endpoints/oil'
import { dayRange } from '@/components/calendar/ranges'
import type { Booking, RecordsTab } from '@/components/stock/booking'
import { figuresFrom } from '@/components/statistics/figures'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { entryTexts, recordTexts } from './records'

interface Material {
  type: 0 | 1
  title: string
  balance: 'reperOil' | 'reperUrea'
  /** Of what is in stock, and of all that was ever put in. */
  labels: [string, string]
  /** `quantity` and `noun` are those of a `BookingForm`. */
  quantity: string
  noun: string
  /** For the next visit. */
  keepsDays?: boolean
  /** While the user looks at a record. */
  keepsAmount?: boolean
  /** A tap on the open tab loads it anew. */
  reloadsSameTab?: boolean
}

const fuel: Material = {
  type: 0,
  title: '油',
  balance: 'reperOil',
  labels: ['库存油量(L)', '总入库油量(L)'],
  quantity: '油量（L）',
  noun: '油量',
}

const urea: Material = {
  type: 1,
  title: '尿素',
  balance: 'reperUrea',
  labels: ['库存尿素(kg)', '总入库尿素(kg)'],
  quantity: '尿素量（kg）',
  noun: '尿素量',
  keepsDays: true,
  keepsAmount: true,
  reloadsSameTab: true,
}

export type StockRow = StockHistoryEntry & OilStockRecord

/** How a station keeps the stock of one material. */
interface Stock extends Material {
  /** The direction that the calendar requests its marks for, under each tab. */
  directions: Record<RecordsTab, string | undefined>
  records(tab: RecordsTab, days: Date[], page: number): Promise<{ data: StockRow[]; total?: number }>
  texts: typeof entryTexts | typeof recordTexts
  save(booking: Booking): Promise<unknown>
}

const cardTypes = { all: '', in: 1, out: 2 } as const

const cardStock: Stock = {
  ...fuel,
  directions: { all: undefined, in: '1', out: '2' },
  texts: entryTexts,
  records(tab, days, page) {
    const oil = useOilStore()
    const type = cardTypes[tab]
    return oil.AC_getStockHistory({ oilId: oil.selectedOil.id, ...dayRange(days), page, type })
  },
  save({ direction, amount, remark }) {
    const oil = useOilStore()
    const type = cardTypes[direction]
    return oil.AC_changeStork({ oilId: oil.selectedOil.id, remark, volume: amount, type })
  },
}

const oldStock = (material: Material): Stock => ({
  ...material,
  directions: { all: '', in: '2', out: '1' },
  texts: recordTexts,
  records(tab, days, page) {
    const oil = useOilStore()
    const lists = {
      all: oil.AC_getStocktList,
      in: oil.AC_getInOilStocktList,
      out: oil.AC_getOutOilStocktList,
    }
    return lists[tab]({
      oilproject_id_FK: oil.selectedOil.id,
      material_type: material.type,
      ...dayRange(days),
      page,
      inType: [0, 1, 2],
    })
  },
  save({ direction, amount, remark }) {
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
})

/** Nothing until both balances have come. */
export function figuresOf({ balance, labels }: Stock) {
  const stock = useOilStore()[balance]
  if (Object.values(stock).includes('')) return undefined
  return figuresFrom(stock, [
    { label: labels[0], value: stock.stock_balance },
    { label: labels[1], value: stock.total_balance },
  ])
}

/** By route name. */
export const stocksOf: Record<string, Stock[]> = {
  oilStock: [cardStock],
  oldOilStock: [oldStock(fuel), oldStock(urea)],
}
