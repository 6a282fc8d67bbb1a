/*
 * Manages which trucks a driver has bound and which fleet bosses he belongs to. Bindings are a
 * list per world that bindCar and unbindCar change and getCarList turns into cards. Cards gather
 * group, boss, present driver and order counts for one plate at the time of the request.
 * Membership of a fleet is read from the join applications, where the status decides.
 */
import dayjs from 'dayjs'
import type { DriverCarCard } from '@/api/endpoints/driver'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { driverAtTheWheel } from '../../data/attendance.ts'
import { carGroupsOf, fleetPlates } from '../../data/fleet.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'
import { approvalsOf } from '../account/approvals.ts'
import { isInPeriod, ordersOf } from '../find.ts'

/**
 * daysAgo only sets back the time for the starting bindings; one made on request gets the present
 * time.
 */
const bind = (userId: Id, plate: string, daysAgo = 0) => ({
  userId,
  plate,
  update_time: timeText(dayjs().subtract(daysAgo, 'day')),
})

/** Each driver has his usual truck; the first one has three more, the last of them without a fleet. */
const bindingsOf = perWorld(({ trucks }) => [
  ...trucks.map(({ driver, plate }) => bind(driver.id, plate, 30)),
  ...trucks.slice(1, 4).map(({ plate }, i) => bind(trucks[0].driver.id, plate, i + 1)),
])

/**
 * Looks for the pair of driver and plate, so one truck can be bound to several drivers, but to
 * each only once.
 */
const bindingOf = (world: World, { userId, plateNumber }: { userId: Id; plateNumber: string }) =>
  bindingsOf(world).find((one) => sameId(one.userId, userId) && one.plate === plateNumber)

const fleetBosses = (world: World) => world.people.filter(({ roles }) => roles.includes(Role.carBoss))

/** The boss whose groups are simulated. */
export const fleetBossOf = (world: World) => fleetBosses(world)[0]

/**
 * The company's name is made from the last two characters of the boss's name, so it stays the same
 * in every answer.
 */
const teamOf = (boss: Person) => ({
  car_company: `深圳市${boss.username.slice(-2)}土石方运输有限公司`,
  create_userid_FK: boss.id,
  create_user_related: contactOf(boss),
})

const applicationsOf = (world: World, userId: Id, bossId?: Id) =>
  approvalsOf(world).joins.filter(({ user, boss }) => sameId(user?.id, userId) && sameId(boss, bossId))

/** A truck's id is its plate. */
function cardOf(world: World, { plate, update_time }: ReturnType<typeof bind>): DriverCarCard {
  const group = carGroupsOf(world).find(({ plates }) => plates.includes(plate))
  // A truck without a group gets no boss, so both the captain and boss ids on the card are
  // undefined.
  const bossId = group && fleetBossOf(world).id
  const driver = driverAtTheWheel(world, plate)
  const all = ordersOf(world, { plateNumber: plate })
  const startDate = dayjs().format('YYYY-MM-DD')
  // Counts by finish time from today on. Only a start is given, as the period needs no end.
  const today = all.filter(({ finish_time }) => isInPeriod(finish_time, { startDate }))
  const assignCount = today.filter(({ is_assign }) => is(is_assign, 1)).length
  // Unassigned trips are what is left of today's: 7 trips with 4 assigned leave 3. When nobody is
  // at the wheel, isWorking is an empty object and not undefined.
  return {
    id: plate,
    car_id_FK: plate,
    captain_user_id_FK: bossId,
    update_time,
    car: { id: plate, car_plate_number: plate, car_group_map_global: { car_group_id_FK: group?.id } },
    boss_info: { id: bossId },
    isWorking: driver
      ? { driver: contactOf(driver), car_plate_number: plate, driver_user_id_FK: driver.id }
      : {},
    todayCount: today.length,
    assignCount,
    notAssignCount: today.length - assignCount,
    allCount: all.length,
  }
}

// captainList always names the first boss and adds another only if the user has an application to
// him with status 2. getApprovalByApplicant leaves out statuses 2 and 3, so an accepted
// application there is not listed again as open.
serve({
  '/api/driver/getCarList': (world, { userId }) =>
    bindingsOf(world)
      .filter((binding) => sameId(binding.userId, userId))
      .map((binding) => cardOf(world, binding)),
  '/api/driver/checkBindCar'(world, { plateNumber }) {
    if (!fleetPlates(world).includes(plateNumber)) throw refuse('该车牌不在您加入的车队中')
  },
  '/api/driver/getCaptainByCar': (world, { plateNumber }) =>
    fleetPlates(world).includes(plateNumber) ? [{ team_related: teamOf(fleetBossOf(world)) }] : [],
  '/api/driver/bindCar'(world, fields) {
    // Checked before adding, which keeps each pair of driver and plate single; unbindCar removes
    // just one entry and depends on that.
    if (bindingOf(world, fields)) throw refuse('已绑定', -4)
    bindingsOf(world).push(bind(fields.userId, fields.plateNumber))
  },
  '/api/driver/unbindCar'(world, fields) {
    const binding = bindingOf(world, fields)
    if (!binding) throw refuse('车牌不存在')
    // A driver cannot remove the truck he is driving now, but someone else at its wheel does not
    // stop him.
    if (sameId(driverAtTheWheel(world, binding.plate)?.id, fields.userId))
      throw refuse('请先下班，再删除车牌')
    // The binding was found in this same list, so indexOf finds its place and splice takes out
    // that entry alone.
    bindingsOf(world).splice(bindingsOf(world).indexOf(binding), 1)
  },

  '/api/driver/captainList': (world, { userId }) =>
    fleetBosses(world)
      .filter(({ id }, i) => i === 0 || applicationsOf(world, userId, id).some(({ status }) => is(status, 2)))
      .map((boss) => ({ captain_user: contactOf(boss), team_related: [teamOf(boss)] })),
  '/api/driver/getCaptainByMobile'(world, { mobile }) {
    // The mobile number must match exactly, and only people with the role of fleet boss are
    // searched.
    const boss = fleetBosses(world).find((one) => one.mobile === mobile)
    return boss ? [teamOf(boss)] : refuse('该手机号不是泥头车老板')
  },
  '/api/approval/getApprovalByApplicant': (world, { userId, bossId }) =>
    applicationsOf(world, userId, bossId)
      .filter(({ status }) => !is(status, 2) && !is(status, 3))
      .map(() => ({
        approval_step: fleetBosses(world)
          .filter(({ id }) => sameId(id, bossId))
          .map((boss) => ({ user: contactOf(boss) })),
      })),
})
