export type MenuAction = '详情' | '编辑' | '删除'

export interface OrderTab {
  /** The list's `taskStatus`. */
  code: string
  title: string
  /** The tab's unread orders are marked and counted. */
  hasBadge?: boolean
  /** Without one, a tap on a card opens it. */
  menu?: MenuAction[]
}

export const siteBossTabs: OrderTab[] = [
  { code: '2', title: '已发布', menu: ['详情', '编辑', '删除'] },
  { code: '3', title: '已完成', menu: ['详情', '删除'], hasBadge: true },
  { code: '-1', title: '已删除', menu: ['详情'] },
]

export const carBossTabs: OrderTab[] = [
  { code: '5', title: '待接单', hasBadge: true },
  { code: '6', title: '作业中' },
  { code: '7', title: '已完成' },
]
