import dayjs, { type Dayjs } from 'dayjs'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { checkedOrder, outcomes } from '../../data/orderChecks.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { newId } from '../../data/sites.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'

const [PREPARED, RUNNING, FINISHED] = [0, 1, 2]

/** A check finishes at the third poll, or after this many milliseconds. */
const LONGEST = 15000

function newTask(order: ReleasedOrder, outcome: number, status = PREPARED, start?: Dayjs) {
  return { id: newId(), order, types: outcomes[outcome % outcomes.length], status, start, polls: 0 }
}
type Task = ReturnType<typeof newTask>

/** Newest first. An order that is seeded as checked has twelve checks. */
const tasksOf = perWorld((world) =>
  world.orders
    .filter((order) => order.order_check_ai)
    .flatMap((order) =>
      Array.from({ length: 12 }, (_, n) =>
        newTask(order, n, FINISHED, dayjs(order.finish_time).add(80 - 5 * n, 'minute')),
      ),
    ),
)

const findTask = (world: World, taskId?: Id) => tasksOf(world).find(({ id }) => sameId(id, taskId))

function finish(task: Task) {
  if (task.status === FINISHED) return
  task.status = FINISHED
  task.order.order_check_ai = [{ id: task.id }, ...(task.order.order_check_ai ?? [])]
}

serve({
  '/api/ai/orderCheck-getTarget': (world, { order_sn }) => {
    const order = world.orders.find((one) => one.order_sn === order_sn)
    if (!order) return refuse('没有可检测的工单')
    const task = newTask(order, Number(order.id))
    tasksOf(world).unshift(task)
    return { task_id: task.id }
  },
  '/api/ai/orderCheck-start': (world, { task_id }) => {
    const task = findTask(world, task_id)
    if (!task) return refuse('检测任务不存在')
    if (task.status !== PREPARED) return
    Object.assign(task, { status: RUNNING, start: dayjs() })
    setTimeout(() => finish(task), LONGEST).unref()
  },
  '/api/ai/orderCheck-getTaskDetail': (world, { task_id }) => {
    const task = findTask(world, task_id)
    if (!task) return refuse('检测任务不存在')
    if (task.status === RUNNING && ++task.polls === 3) finish(task)
    const { order, types, status } = task
    const site = world.sites.find(({ id }) => sameId(id, order.project_id_FK))
    return {
      task_info: {
        status,
        project_id: order.project_id_FK,
        project_title: order.project_title,
        project_lng: site?.lng,
        project_lat: site?.lat,
      },
      data: status === FINISHED ? checkedOrder(order, types) : undefined,
    }
  },
  '/api/ai/orderCheck-getTaskList': (world, { order_sn, ...paging }) => {
    const records = tasksOf(world)
      .filter(({ order, status }) => order.order_sn === order_sn && status === FINISHED)
      .map(({ id, start, types }) => ({
        task_id: id,
        task_detail_id: `${id}01`,
        check_start_time: start && timeText(start),
        err_count: types.length,
      }))
    return pageOf(records, paging)
  },
})
