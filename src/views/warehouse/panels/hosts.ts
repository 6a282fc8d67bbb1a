import { useWareStore } from '@/store/ware'
import type { Direction } from '@/utils/yard'

export type PanelTab = Direction | 'report'

/** What differs between the pages that show a yard's figures. */
export interface PanelHost {
  /** Milliseconds before the orders are counted. */
  countsAfter: number
  /** How the heading of a day calls each direction. */
  words: Record<Direction, string>
  linksHeldOrders?: boolean
  firstTab(): PanelTab
  rememberTab?(tab: PanelTab): void
}

const storedNames = { in: 'car', out: 'place', report: 'zd' }
const storedTabs: Record<string, PanelTab> = { 2: 'out', place: 'out', zd: 'report' }

export const station: PanelHost = {
  // Gives an order that has just been submitted time to upload.
  countsAfter: 1000,
  words: { in: '入料', out: '出料' },
  linksHeldOrders: true,
  firstTab: () => storedTabs[useWareStore().tabBefore] ?? 'in',
  rememberTab: (tab) => useWareStore().SET_TABBEFORE(storedNames[tab]),
}

export const bossView: PanelHost = {
  countsAfter: 0,
  words: { in: '入场', out: '出料' },
  firstTab: () => 'in',
}
