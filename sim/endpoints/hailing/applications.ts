import { sameId } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { hailingOf, type Link } from '../../data/hailing.ts'
import { newId } from '../../data/sites.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve, type Sent } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { agreedLinks, bossCounts, contactWith, taskOf } from './find.ts'

function application(world: World, { plates, ...link }: Link) {
  const { title, project_id_FK, task_status } = taskOf(world, link.task_sn)
  return {
    ...link,
    type: 1,
    order: { status: task_status },
    carCount: plates.length,
    user_related: contactWith(world, link.boss_id_FK),
    main_related: { title, project_id_FK, user_related: contactWith(world, Role.siteBoss) },
  }
}

function notices(world: World, fields: Sent<'/truckapi/project/getApplyList'>) {
  const isCarBoss = isRole(fields.roleId, Role.carBoss)
  const links = hailingOf(world).links.filter((link) => !isCarBoss || sameId(link.boss_id_FK, fields.userId))
  const pendingTotal = links.filter(({ from, status }) => status === 2 && from === Number(isCarBoss)).length
  return {
    ...pageOf(
      links.map((link) => application(world, link)),
      fields,
    ),
    pendingTotal,
  }
}

function apply(
  world: World,
  { task_sn, boss_id_FK, role_id, car_plate_number }: Sent<'/truckapi/truck/applyTask'>,
) {
  if (taskOf(world, task_sn).task_status !== 2) return refuse('订单已结束')
  const { links } = hailingOf(world)
  const from = Number(isRole(role_id, Role.siteBoss))
  const plates = car_plate_number?.split(',') ?? []
  const earlier = links.find(
    (link) => link.task_sn === task_sn && sameId(link.boss_id_FK, boss_id_FK) && link.status >= 2,
  )
  if (earlier?.status === 3) return refuse('已在该订单中')
  if (earlier?.from && !from) return void Object.assign(earlier, { status: 3, plates })
  if (earlier) return refuse('已有申请等待审核')
  links.unshift({
    id: newId(),
    task_sn,
    boss_id_FK: Number(boss_id_FK),
    from,
    status: 2,
    plates,
    create_time: timeText(),
  })
}

serve({
  '/truckapi/truck/applyTask': apply,
  '/truckapi/project/getApplyList': notices,
  '/truckapi/truck/getApplyList': notices,
  '/truckapi/project/carbossstatus': (world, { id, type }) => {
    const link = hailingOf(world).links.find((one) => sameId(one.id, id))
    if (!link) return refuse('申请不存在')
    Object.assign(link, { status: type, update_time: timeText() })
  },
  '/truckapi/project/getcarbossorder': (world, { taskSn }) =>
    agreedLinks(world, taskOf(world, taskSn)).map((link) => ({
      ...application(world, link),
      ...bossCounts(world, link),
    })),
})
