/*
 * Checks that what one user chose on a shared phone is hidden from the next user and is there
 * again when the first returns. Each row brings a way to choose, a way to read, and the values
 * expected for the other user and for the owner.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { useCommonStore } from '@/store/common'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareAdminStore } from '@/store/wareAdmin'
import { chosenShift } from '@/utils/chosenShift'
import { simulate } from '../../sim/testPlatform'

const platform = simulate()

/** The next one signs in on the phone, and the app starts anew. */
async function handOverTo(id: number, role: number) {
  platform.world.phone.user = { id, token: `token-${id}` }
  // Drops all state in memory, so a choice can only return from what the phone has kept.
  setActivePinia(createPinia())
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
}

function shiftOfNextOrder() {
  useProjectStore().Selected.projectConfig.work.showWorkType = 1
  useOrderStore().setOrderInfoByScan({ plateNumber: '粤B12345' })
  return useOrderStore().orderInfo.workType
}

const dutyAtYard = () => [useWareAdminStore().workProject.id, useWareAdminStore().shift()]

test.each([
  ['the shift of an order at the gate', 4, () => chosenShift.set('1'), shiftOfNextOrder, undefined, '1'],
  [
    'the duty at a yard',
    12,
    () => {
      chosenShift.set('1')
      useWareAdminStore().MU_Ware_WORKPROJECT({ id: 601 })
    },
    dutyAtYard,
    [undefined, ''],
    [601, '1'],
  ],
  [
    'the hours of the statistics',
    4,
    () => useCommonStore().MU_set_workType({ id: 'night', txt: '晚班' }),
    () => useCommonStore().workType.id,
    '24',
    'night',
  ],
])('%s stays with its user', async (_name, role, choose, read, others, own) => {
  await handOverTo(4, role)
  choose()
  expect(read()).toEqual(own)
  // User 21 takes the same role, so only the user's id can keep the two apart.
  await handOverTo(21, role)
  expect(read()).toEqual(others)
  await handOverTo(4, role)
  expect(read()).toEqual(own)
})
