/*
 * Lets sites post hailing orders, lets fleet bosses find and read them, and keeps the whitelist of
 * bosses who see orders they have no agreed link to. The list and the unread count both select
 * through tasksFor, so the two agree on what belongs in a tab. Tasks leave through shown, which
 * turns the readers list into a flag for the asking user. A status change empties readers, so the
 * order counts as unread again for everyone.
 */
import dayjs from 'dayjs'
import { sameId } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { hailingOf, type Task } from '../../data/hailing.ts'
import type { Person } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve, type Sent } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { siteOf } from '../find.ts'
import { agreedLinks, contactWith, taskOf } from './find.ts'

/** The tab in which a fleet boss finds an order, if in any. */
function fleetStatus(world: World, { task_sn, task_status }: Task, bossId: number) {
  // An agreed link outranks the whitelist: with one, status 2 lands in tab 6 and not 5, and status
  // 3 in tab 7. Other statuses give no tab.
  if (agreedLinks(world, { task_sn, boss_id_FK: bossId }).length) return { 2: 6, 3: 7 }[Number(task_status)]
  const isListed = hailingOf(world).whiteList.some((entry) => entry.bossId === bossId)
  return isListed && task_status === 2 ? 5 : undefined
}

type Asked = Pick<Sent<'/truckapi/project/orderlist'>, 'roleId' | 'projectId' | 'taskStatus'>

/**
 * For a car boss taskStatus is a tab number from fleetStatus and the project is ignored; for other
 * roles it is the stored status within one project.
 */
const tasksFor = (world: World, { roleId, projectId, taskStatus }: Asked, user?: Person) =>
  hailingOf(world).tasks.filter((task) =>
    isRole(roleId, Role.carBoss)
      ? sameId(fleetStatus(world, task, Number(user?.id)), taskStatus)
      : sameId(task.project_id_FK, projectId) && sameId(task.task_status, taskStatus),
  )

function shown(world: World, { readers, ...task }: Task, user?: Person) {
  const { id, address } = siteOf(world, task.project_id_FK)
  return {
    ...task,
    project_data: { id, address },
    message_related: user && readers.includes(user.id) ? 1 : null,
  }
}

function save(world: World, fields: Sent<'/truckapi/project/ordersave'>) {
  const { taskSn, title, place, distance, volume, remark } = fields
  const changes = { end_time: fields.endTime, place, distance, volume, remark }
  // An existing order takes only the fields in changes; its title, start time, project, status and
  // readers stay as they were.
  if (taskSn) return void Object.assign(taskOf(world, taskSn), changes)
  hailingOf(world).tasks.unshift({
    ...changes,
    task_sn: `YC${dayjs().format('YYMMDD')}${newId()}`,
    title,
    task_status: 2,
    project_id_FK: fields.projectId,
    create_time: timeText(),
    start_time: fields.startTime,
    public: Number(fields.public),
    readers: [],
  })
}

serve({
  '/truckapi/project/ordersave': save,
  '/truckapi/project/orderlist': (world, fields, user) =>
    pageOf(
      tasksFor(world, fields, user).map((task) => shown(world, task, user)),
      fields,
    ),
  '/truckapi/project/notRead': (world, fields, user) => ({
    notRead: tasksFor(world, fields, user).filter(({ readers }) => !readers.includes(Number(fields.userId)))
      .length,
  }),
  '/truckapi/project/orderdetail': (world, { taskSn, read }, user) => {
    const task = taskOf(world, taskSn)
    // The reader is added before shown runs, so this reply already carries message_related 1.
    if (read && user) task.readers.push(user.id)
    return shown(world, task, user)
  },
  '/truckapi/project/orderstatus': (world, { taskSn, taskStatus }) =>
    void Object.assign(taskOf(world, taskSn), { task_status: Number(taskStatus), readers: [] }),

  '/truckapi/project/whitelist': (world, fields) =>
    pageOf(
      hailingOf(world).whiteList.map(({ id, bossId }) => ({ id, user_related: contactWith(world, bossId) })),
      fields,
    ),
  '/truckapi/project/whitelistsave': (world, { bossId }) => {
    const { whiteList } = hailingOf(world)
    // The id is compared loosely but stored as a number, because fleetStatus matches it with
    // strict equality.
    if (whiteList.some((entry) => sameId(entry.bossId, bossId))) return refuse('该老板已在白名单中')
    whiteList.unshift({ id: newId(), bossId: Number(bossId) })
  },
  '/truckapi/project/whitelistdel': (world, { id }) => {
    const hailing = hailingOf(world)
    hailing.whiteList = hailing.whiteList.filter((entry) => !sameId(entry.id, id))
  },
})
