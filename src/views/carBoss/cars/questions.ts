/*
 * Asks the questions of the truck pages: whether to delete a truck or a group, and what to do when
 * a plate belongs to another boss. `deleteCar` and `deleteGroup` merely describe their case as a
 * `Deletion`, and `askToDelete` runs it. Once confirmed, it checks for drivers at work, then
 * either removes at once or asks a second time, naming that work, before it removes.
 */
import { showToast } from 'vant'
import type { Contact, FleetCar } from '@/api/endpoints/common'
import { jsbridge } from '@/api/jsbridge'
import type { ApiReply } from '@/api/request'
import { tellFailure } from '@/api/tellFailure'
import { atTheWheel, forcedDeletion } from '@/components/deletion/atWork'
import type { Segment } from '@/components/sheets/colouredText'
import { askQuestion } from '@/components/sheets/question'
import { useCarBossStore } from '@/store/carBoss'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'
import { groupIdOf, type Group } from './fleets'

const marked = (text: string): Segment => ({ text, colour: 'main' })

interface Deletion<Work> {
  title: string
  text: Segment[]
  /** Status 0: nobody is at work with it, -2: somebody is. */
  check(): Promise<ApiReply<Work>>
  describe(work: Work): Segment[]
  remove(): Promise<unknown>
}

/** Asks for confirmation, and a second time when a driver is at work. */
async function askToDelete<Work>(deletion: Deletion<Work>, reload: () => unknown) {
  // Carries the finding of the first question's action to the code after it. It stays undefined
  // when the removal is already done.
  let work: Segment[] | undefined

  async function remove() {
    // Awaited before the toast, so that a failed removal never reports success.
    await deletion.remove()
    showToast('删除成功')
  }

  const isConfirmed = await askQuestion({
    title: deletion.title,
    text: [...deletion.text, `\n操作人：${useUserStore().info.mobile}`],
    confirmText: '确定',
    danger: true,
    reload,
    async action() {
      const reply = await deletion.check()
      if (reply.status === 0) return remove()
      // Any status other than 0 and -2 ends the action with the reply as its error, so nothing is
      // removed.
      if (reply.status !== -2) throw reply
      work = deletion.describe(reply.data)
    },
  })
  // Confirmed without `work` means that `remove` has already run, so a second question would
  // delete twice.
  if (!isConfirmed || !work) return
  await askQuestion({
    ...forcedDeletion(work),
    danger: true,
    reload,
    // A failure of the forced removal goes to `tellFailure`, and the action itself still resolves.
    action: () => remove().catch(tellFailure),
  })
}

export function deleteCar(car: FleetCar, reload: () => void) {
  const carBoss = useCarBossStore()
  const plate = car.car_plate_number
  // Put together before the first question, so the group and the user are those of the moment when
  // deletion was requested.
  const record = {
    car_plate_number: plate,
    car_group_id_FK: groupIdOf(car),
    boss_id_Fk: useUserStore().info.id,
  }
  return askToDelete(
    {
      title: '删除车牌',
      text: ['确定删除车牌号为：', marked(plate), '的车牌吗？'],
      check: () => carBoss.Ac_carWorkStatus({ plateNumber: plate }),
      describe: (work) => atTheWheel(work?.user?.username, plate),
      remove: () => carBoss.Ac_deleteCarNew(record),
    },
    reload,
  )
}

export function deleteGroup({ text: name, value: carGroupId }: Group, reload: () => void) {
  const carBoss = useCarBossStore()
  return askToDelete(
    {
      title: '删除车组',
      text: ['车组：', marked(name), '\n删除车组后，该分组下的车牌将删除，确定该操作？'],
      check: () => carBoss.Ac_carGroupWorkStatus({ carGroupId }),
      // The number shown is the count of rows in the reply, so three rows read as 3 trucks.
      describe: (driven) => ['该车组中还有', marked(`${listOf(driven).length}`), '辆车有司机驾驶'],
      remove: () => carBoss.Ac_deleteCarGroupNew({ bossId: useUserStore().info.id, carGroupId }),
    },
    reload,
  )
}

type Refusal = Partial<ApiReply<Contact | null>>

/** Status -7: one other boss has the truck; -5: several have it. */
export const isTaken = ({ status }: Refusal) => status === -7 || status === -5

/**
 * Expects a status that `isTaken` accepts: anything but -5 gets the wording for a single boss.
 */
export function tellTaken(plate: string, { status, data }: Refusal) {
  const title = '添加车牌提示'
  // With several bosses there is no single contact to ring, so this question has no action.
  if (status === -5) {
    const text = ['车牌', marked(plate), '已被多个泥头车老板添加\n如要换绑，请联系Terravo客服操作换绑']
    return askQuestion({ title, text, confirmText: '' })
  }
  const { username, mobile } = data ?? {}
  return askQuestion({
    title,
    text: [
      '车牌',
      marked(plate),
      '已被泥头车老板',
      marked(username ?? ''),
      '添加\n如要换绑，请拨打电话联系对方',
    ],
    confirmText: '拨打电话',
    calls: true,
    // Does nothing when the reply brought no phone number.
    action: () => mobile && jsbridge.call({ mobile }),
  })
}
