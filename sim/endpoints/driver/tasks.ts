/*
 * Makes up a driver's dispatch tasks from the world's trucks and sites, one for each day around
 * the present. Both handlers build the whole list again through tasksOf and then filter it or
 * search it by id, so nothing is stored. Ids count back from the furthest day ahead, so a day's
 * task with id 5 today has id 6 tomorrow.
 */
import dayjs from 'dayjs'
import type { DispatchTask, RoutePoint } from '@/api/endpoints/driver'
import { sameId } from '../../../src/utils/loose.ts'
import type { Person } from '../../data/people.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'

/**
 * Each route begins and ends here.
 */
const yard: RoutePoint = {
  id: 1,
  point_name: '西乡停车场',
  point_type: 1,
  lat: 22.585,
  lng: 113.87,
  address: '宝安区西乡大道300号',
  remark: '出车前检查车斗密闭',
}

/**
 * Coordinates are text here but numbers in the yard, so whoever reads a route must cope with both.
 */
const dumps: RoutePoint[] = [
  {
    id: 2,
    point_name: '东湖渣土场',
    point_type: 3,
    lat: '22.69',
    lng: '114.07',
    address: '龙岗区平安大道9号',
  },
  {
    id: 3,
    point_name: '西山受纳场',
    point_type: 3,
    lat: '22.72',
    lng: '113.98',
    address: '光明区观光路66号',
  },
]

/** A task a day, from 40 days back to 4 days ahead. Today's is number 5, and its route has been changed. */
function tasksOf({ trucks, sites }: World, user?: Person): (DispatchTask & { task_date: string })[] {
  if (!user) throw refuse('请先登录')
  const truck = trucks.find(({ driver }) => driver.id === user.id)
  // A user who drives no truck gets an empty list, while a missing user is refused.
  if (!truck) return []
  return Array.from({ length: 45 }, (_, i) => {
    // Even and odd days alternate between the first two sites, so the world needs at least two. As
    // dumps alternate in the same step, a site always goes with the same dump.
    const { id, title, address, lat, lng } = sites[i % 2]
    const site = { id, point_name: title, point_type: 2, lat, lng, address, remark: '从东门进场' }
    // i = 0 lies 4 days ahead, i = 4 is today and i = 44 lies 40 days back.
    const day = dayjs().add(4 - i, 'day')
    return {
      id: i + 1,
      task_name: `${title?.slice(0, 4)}渣土外运`,
      task_date: day.format('YYYY-MM-DD'),
      car_plate_number: truck.plate,
      remark: i % 2 ? '' : '早高峰避开滨河大道，出场前冲洗轮胎',
      transport_route: [yard, site, dumps[i % dumps.length], yard],
      histories: i % 4 ? [] : [{ create_time: day.format('YYYY-MM-DD 00:00:00') }],
    }
  })
}

// Task dates are compared as YYYY-MM-DD text, and both the first and the last day are included.
serve({
  '/api/carDispatch/getTaskList': (world, { startDate, endDate, ...paging }, user) =>
    pageOf(
      tasksOf(world, user).filter(({ task_date }) => task_date >= startDate && task_date <= endDate),
      paging,
    ),
  '/api/carDispatch/getTaskDetail': (world, { id }, user) =>
    tasksOf(world, user).find((task) => sameId(task.id, id)) ?? refuse('任务不存在'),
})
