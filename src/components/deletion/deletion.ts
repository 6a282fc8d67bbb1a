import dayjs from 'dayjs'
import type { Segment } from '@/components/sheets/colouredText'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'
import { dayText } from '@/utils/time'

export type Line = false | string | [label: string, value: Segment | undefined]

/** An order in a few lines. An empty value is shown as "-". */
export interface Summary {
  plate: string
  left: Line[]
  right: Line[]
  /** Under both columns. */
  below?: Line[]
}

/** What differs between the orders of a site, its entries and those of a yard. */
export interface Deletion<Order> {
  summary(order: Order): Summary
  state(order: Order): 'deletable' | 'inReview' | 'deleted'
  /** Why this order can't be deleted, if so. */
  refusal?(order: Order): string | undefined
  question(order: Order): Segment[]
  /** Resolves with the message to show. */
  remove(order: Order, reason: string): Promise<string>
  dialog?: { maxlength: number; placeholder: string; operator: string }
}

export const needsApproval = () => is(useProjectStore().Selected.projectConfig.work.applyForDeletion, 1)

/** The boss has yet to agree. Without a request the server may send an empty record. */
export const isInReview = ({ apply_related: request }: { apply_related?: unknown }) =>
  !!request && (typeof request !== 'object' || Object.keys(request).length > 0)

export const timeOf = (moment?: string | null) => (moment ? dayjs(moment).format('HH:mm:ss') : undefined)
export const dateOf = (moment?: string) => moment && dayText(moment)

export const stillInside: Line = ['工单状态', { text: '未出场', colour: 'bad' }]
export const hasLeft: Line = ['工单状态', { text: '已出场', colour: 'main' }]

/** How every question begins: "确认删除出场时间为… 车牌号为… ". */
export const naming = (gate: '进' | '出', time: string | undefined, plate: string): Segment[] => [
  `确认删除${gate}场时间为`,
  { text: time ?? '', colour: 'bad' },
  '\u00a0车牌号为',
  { text: plate, colour: 'bad' },
  '\u00a0',
]
