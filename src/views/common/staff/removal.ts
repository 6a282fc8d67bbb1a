/*
 * Holds the questions asked before somebody is removed, and performs the removal once they are
 * confirmed. removals picks the function for the user's role; it gets the member from the page
 * query and returns a question whose confirm does the work. When confirm resolves to another
 * question, as for a driver at work, nothing has been removed yet and that one has to be confirmed
 * too. gone is called only after the removal has succeeded, so a rejected request leaves the
 * person in place.
 */
import type { Segment } from '@/components/sheets/colouredText'
import type { Question } from '@/components/sheets/question'
import { atTheWheel, forcedDeletion, LOSS } from '@/components/deletion/atWork'
import { useCarBossStore } from '@/store/carBoss'
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useOilStore } from '@/store/oil'
import { usePlaceStore } from '@/store/place'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { actingBoss } from '@/store/diggerBoss/actingBoss'

/** What the user is asked before something is done to a person. */
export interface StaffQuestion extends Omit<Question, 'action'> {
  /** Performs the action, and may return a follow-up question. */
  confirm: () => Promise<StaffQuestion | void>
}

/** The query of the page that shows somebody: `memberQuery` writes it. */
export type Member = Record<string, string>

/** Called once the person is removed. */
type Gone = (message?: string) => void

const nameOf = ({ username }: Member) => ({ text: username, colour: 'main' }) as const

function fleetDriver(member: Member, gone: Gone): StaffQuestion {
  // Read when the question is built, so the later requests use the id of that moment.
  const { id: bossId } = useUserStore().info
  const { Ac_driverWorkStatus, Ac_deletedDriverNew } = useCarBossStore()
  const remove = async () => {
    await Ac_deletedDriverNew({ bossId, driverId: member.id })
    gone('移除成功')
  }
  return {
    title: '移除提示',
    text: ['确定移除泥头车司机 ', nameOf(member), '吗？'],
    note: LOSS,
    confirmText: '仍要移除',
    async confirm() {
      // Status 0 lets the removal go ahead at once. Status -2 leads to the question about a driver
      // at the wheel, and any other status is thrown to the caller.
      const reply = await Ac_driverWorkStatus({ driverId: member.id })
      if (reply.status === 0) return remove()
      if (reply.status !== -2) throw reply
      const work = atTheWheel(reply.data?.user?.username, reply.data?.car?.car_plate_number)
      // Takes over the texts of the forced deletion but confirms with remove, which skips the
      // status check; checking again would only bring back the same question.
      return { ...forcedDeletion(work), confirm: remove }
    },
  }
}

function diggerStaff(member: Member, gone: Gone): StaffQuestion {
  const note = '强制移除可能会丢失装车单和考勤记录等其他数据'
  const confirmText = '仍要移除'
  // The member's id is that of the staff record here. User and role come from actingBoss, so an
  // administrator removes in his boss's name.
  const remove = async () =>
    useCommonStore().AC_operatedDiggerItem({ id: member.id, ...(await actingBoss()), status: -1 })
  // A question that removes without looking at attendance. It serves administrators directly, and
  // drivers as the second question once they are known to be at work.
  const notice = (...text: Segment[]): StaffQuestion => ({
    title: '提示',
    text,
    note,
    confirmText,
    async confirm() {
      await remove()
      gone('移除成功')
    },
  })
  // Compares the displayed name, so the text has to stay the same as topName in the staff kinds;
  // otherwise an administrator would be treated as a driver.
  if (member.topName === '挖机管理员') return notice('确定移除挖机管理员', nameOf(member), '吗？')

  return {
    title: '移除提示',
    text: ['确定移除挖机司机 ', nameOf(member), '吗？'],
    note,
    confirmText,
    async confirm() {
      // Attendance belongs to the user, hence diggeruserid, while the removal uses the record's
      // id. If the reply names digger A01, the next question ends in "正在驾驶A01".
      const { data } = await useDiggerBossStore().AC_getUserAttendanceStatus({ userId: member.diggeruserid })
      // Off duty there is no record, or an empty one.
      if (Object.keys(data ?? {}).length)
        return notice('挖机司机', nameOf(member), `正在驾驶${data?.digger?.number ?? ''}`)
      await remove()
      gone()
    },
  }
}

const fuelAdministrator = (member: Member, gone: Gone): StaffQuestion => ({
  title: '删除提示',
  text: ['您确定移除油站管理员 ', nameOf(member), '? '],
  async confirm() {
    const reply = await useOilStore().AC_delOilprojectMap({
      manager_id: member.id,
      oilproject_id_FK: useOilStore().selectedOil.id ?? '',
    })
    // A reply with another status would otherwise pass for success; throwing it keeps gone from
    // being called.
    if (reply.status !== 0) throw reply
    gone('删除成功')
  },
})

/** From a site, a dumping site or a material yard. */
const fromPlace = (member: Member, gone: Gone): StaffQuestion => ({
  title: '移除提示',
  text: [`您确认移除${member.topName}`, nameOf(member), ' ? '],
  async confirm() {
    const { showRoleId: roleId, id: deleteUserId } = member
    // A place without an id sends an empty project id.
    const remove = (projectId: Id = '') => ({ deleteUserId, projectId, roleId })
    // The role of the removed person decides which store is asked and which place is meant. Yard
    // staff carry the yard boss's role in this list and are removed by project_id_FK, the others
    // by the id of the dumping site or the selected site.
    if (isRole(roleId, Role.wareBoss))
      await useWareStore().AC_ware_deleteUserFromProject(remove(useWareAdminStore().project.project_id_FK))
    else {
      const place = isRole(roleId, Role.placeAdmin) ? usePlaceStore().project : useProjectStore().Selected
      await useCommonStore().AC_deleteUserFromProject(remove(place.id))
    }
    gone()
  },
})

/** How each role removes its people. */
export const removals: Record<number, typeof fromPlace> = {
  1: fromPlace,
  2: fleetDriver,
  5: fuelAdministrator,
  7: fromPlace,
  11: fromPlace,
  13: diggerStaff,
  14: diggerStaff,
}
