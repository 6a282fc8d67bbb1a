import type { Segment } from '@/components/sheets/colouredText'
import { useUserStore } from '@/store/user'

export const LOSS = '强制删除可能会丢失工单及其他数据'

export const atTheWheel = (driver?: string, plate?: string): Segment[] => [
  '泥头车司机',
  { text: driver || '-', colour: 'main' },
  '正在驾驶',
  { text: plate || '-', colour: 'main' },
]

/** The extra confirmation when a fleet boss deletes a driver, a truck or a group that is at work. */
export function forcedDeletion(work: Segment[]) {
  const text: Segment[] = [
    ...work,
    '\n',
    { text: LOSS, colour: 'bad' },
    `\n操作人：${useUserStore().info.mobile}`,
  ]
  return { title: '提示', text, confirmText: '强制删除' }
}
