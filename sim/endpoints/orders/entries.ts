import type { SiteInOrder } from '@/api/endpoints/project'
import { sameId } from '../../../src/utils/loose.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { entriesOf, groupBy, type Filter } from '../find.ts'

const dayOf = ({ create_time }: SiteInOrder) => create_time?.slice(0, 10)

const countsBy = (key: 'muckplace' | 'mucktype') => (world: World, fields: Filter) =>
  Object.entries(groupBy(entriesOf(world, fields), (entry) => entry[key])).map(([name, rows]) => ({
    key: name,
    orderCount: rows.length,
    list: Object.entries(groupBy(rows, (row) => row.car_plate_number)).map(([plate, trips]) => ({
      car_plate_number: plate,
      count: trips.length,
    })),
  }))

serve({
  '/api/inOrder/getInSourceCount': countsBy('muckplace'),
  '/api/inOrder/getInMuckTypeCount': countsBy('mucktype'),
  '/api/inOrder/calendarOrderCount': (world, fields) =>
    Object.entries(groupBy(entriesOf(world, fields), dayOf)).map(([date, rows]) => ({
      date,
      orderAmount: rows.length,
    })),
  /** The latest day before the cursor. */
  '/api/inOrder/getInCarCountList': (world, { date: cursor, ...fields }) => {
    const earlier = entriesOf(world, fields).filter(({ create_time = '' }) => !cursor || create_time < cursor)
    const days = groupBy(earlier, dayOf)
    const date = Object.keys(days).sort().pop()
    return date ? { date, list: days[date], nextDateTime: `${date} 00:00:00` } : null
  },
  '/api/inOrder/getInCarDetailsList': (world, { id, status, muckplace, mucktype, ...fields }) => {
    if (id) return world.entries.filter((entry) => sameId(entry.id, id))
    const found = entriesOf(world, fields, { deleted: status === -1 }).filter(
      (entry) => (!muckplace || entry.muckplace === muckplace) && (!mucktype || entry.mucktype === mucktype),
    )
    return fields.pageSize ? pageOf(found, fields).data : found
  },
  '/api/inOrder/dealOrder': (world, { id, status, remark }, user) => {
    const entry = world.entries.find((one) => sameId(one.id, id))
    if (!entry) return refuse('进场单不存在')
    const create_time = timeText()
    const step = {
      type: status === -1 ? 1 : 2,
      remark,
      create_time,
      operator_user: { username: user?.username },
    }
    Object.assign(entry, { status, operator_history: [step, ...(entry.operator_history ?? [])] })
  },
})
