import dayjs from 'dayjs'
import type { HailingApplication, HailingTask } from '@/api/endpoints/carHailing'
import { hoursAgo } from '../time.ts'
import { perWorld } from '../world.ts'
import { fleetPlates } from './fleet.ts'
import { newId } from './sites.ts'

export interface Task extends HailingTask {
  /** The users who have opened it. */
  readers: number[]
}

/** A fleet boss's part in an order. */
export interface Link extends Pick<HailingApplication, 'id' | 'task_sn' | 'create_time' | 'update_time'> {
  boss_id_FK: number
  from: number
  status: number
  plates: string[]
}

/** Index of the site, title, status, and the fleet boss 黄志强's part in it. */
const seeds: [site: number, title: string, status: number, link?: Pick<Link, 'from' | 'status'>][] = [
  [0, '一期夜间外运', 2, { from: 0, status: 2 }],
  [1, '二区桩基泥浆', 2, { from: 1, status: 2 }],
  [2, '临时道路清表', -1, { from: 0, status: 2 }],
  [0, '基坑土方外运', 2, { from: 0, status: 3 }],
  [1, '南侧边坡清运', 2, { from: 1, status: 1 }],
  [2, '管廊开挖外运', 2, { from: 0, status: -1 }],
  [0, '地库二层开挖', 2],
  [0, '场地平整清运', 3, { from: 0, status: 3 }],
  [0, '围挡拆除清运', -1],
]

/** The site boss's orders and the links to them, newest first, and the fleet bosses who may see them. */
export const hailingOf = perWorld((world) => {
  const numberOf = (i: number) => `YC26122500${i}`
  const tasks = seeds.map(([site, title, task_status], i): Task => {
    const start = dayjs().subtract(i + 1, 'day')
    const end = dayjs().add(task_status === 3 ? -2 : 20, 'day')
    return {
      task_sn: numberOf(i),
      title,
      task_status,
      project_id_FK: world.sites[site].id,
      create_time: start.format('YYYY-MM-DD 08:30:00'),
      start_time: start.format('YYYY-MM-DD 00:00:00'),
      end_time: end.format('YYYY-MM-DD 23:59:59'),
      place: ['深圳市坪山区坪山渣土场', '深圳市盐田区盐田码头'][i % 2],
      distance: 18.5 + i,
      volume: 12000 + 4000 * i,
      remark: i % 2 ? '' : '须为全密闭泥头车，夜间十点后进场',
      public: 1,
      readers: i < 4 ? [1, 2] : [],
    }
  })
  const links = seeds.flatMap(([, , , link], i): Link[] => {
    const plates = link?.from ? [] : fleetPlates(world)
    const times = { create_time: hoursAgo(4 + i), update_time: hoursAgo(1) }
    return link ? [{ ...link, ...times, id: newId(), task_sn: numberOf(i), boss_id_FK: 2, plates }] : []
  })
  return { tasks, links, whiteList: [{ id: newId(), bossId: 2 }] }
})
