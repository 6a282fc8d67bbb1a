import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { is, listOf, sameId, type Id } from '@/utils/loose'

/** Which machines the boss's administrators manage. */
export interface Assignment {
  assists: boolean
  getsNew: boolean
  /** By the administrator's user id. */
  machines: Record<Id, Id[]>
}

export interface Assignable {
  userIds: Id[]
  machineIds: Id[]
}

const forEach = (userIds: Id[], machinesOf: (userId: Id) => Id[]) =>
  Object.fromEntries(userIds.map((userId) => [userId, machinesOf(userId)]))

export const assignmentOf = (config: DiggerBossConfig, { userIds, machineIds }: Assignable): Assignment => ({
  assists: is(config.assistManage, 1),
  getsNew: is(config.autoAssign, 1),
  machines: forEach(userIds, (userId) => {
    const listed = listOf(config.assignedMachines?.[userId])
    return machineIds.filter((id) => listed.some((one) => sameId(one, id)))
  }),
})

/** Switching on gives every administrator every machine; switching off takes all away. */
export const withAssistance = (assists: boolean, { getsNew }: Assignment, all: Assignable): Assignment => ({
  assists,
  getsNew: assists && getsNew,
  machines: forEach(all.userIds, () => (assists ? all.machineIds : [])),
})

/** Only what the boss has changed: the rest may have been changed on another phone meanwhile. */
export function changedAssignment(before: Assignment, { assists, getsNew, machines }: Assignment) {
  const changed = Object.entries(machines).filter(
    ([userId, ids]) => ids.join() !== before.machines[userId].join(),
  )
  if (!changed.length && assists === before.assists && getsNew === before.getsNew) return
  return ({ assignedMachines }: DiggerBossConfig): DiggerBossConfig => ({
    ...(assists !== before.assists && { assistManage: assists ? 1 : 0 }),
    ...(getsNew !== before.getsNew && { autoAssign: getsNew ? 1 : 0 }),
    assignedMachines: { ...assignedMachines, ...Object.fromEntries(changed) },
  })
}
