/*
 * Switches between roles on a simulated platform and checks what must survive the switch and what
 * must not. The site and the shift belong to a role and return with it, whereas the list of fuel
 * stations is emptied, even if an answer to an earlier request is still under way. The tests work
 * on the real stores, so the order of the steps within a test matters.
 */
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { chosenShift } from '@/utils/chosenShift'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { changeRole } from './changeRole'

test('each role finds its own site and shift again', async () => {
  simulate({ role: Role.siteAdmin })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(Role.siteAdmin)
  const router = createRouter({ history: createMemoryHistory(), routes: [] })
  // Site and shift are stored for the role selected at the moment, so the role has to be chosen
  // first.
  async function workAt(projectId: number, shift: string) {
    await user.ToWork({ projectId })
    chosenShift.set(shift)
  }
  async function dutyAs(role: Role) {
    await changeRole(role, router)
    return [user.working.projectId, chosenShift.get()]
  }

  // The administrator's 103 and the driver's 101 are set in turn. Each must come back unchanged
  // after other roles were active, and a role that never worked gives 0 and null.
  await workAt(103, '1')
  expect(await dutyAs(Role.siteAdmin)).toEqual([103, '1'])
  expect(await dutyAs(Role.driver)).toEqual([0, null])
  await workAt(101, '0')
  expect(await dutyAs(Role.oilBoss)).toEqual([0, null])
  expect(await dutyAs(Role.siteAdmin)).toEqual([103, '1'])
  expect(await dutyAs(Role.driver)).toEqual([101, '0'])

  // He goes off duty, and another user of the phone leaves it in another role.
  await user.ToWork({})
  chosenShift.remove()
  await user.SetSelectRole(Role.oilBoss)
  // Going off duty stored a record without a project for the driver, hence undefined here and not
  // the 0 of a role that never worked.
  expect(await dutyAs(Role.driver)).toEqual([undefined, null])
})

test('no fuel station of the last role stays, nor comes late', async () => {
  const { hold } = simulate({ role: Role.oilAdmin })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(Role.oilAdmin)
  const oil = useOilStore()
  await oil.AC_getOilProjectList(asker())
  expect(oil.projectList).toHaveLength(2)

  // The request starts under the old role and is answered after the switch. Awaiting it before the
  // last check makes sure that its answer has been dealt with and has not refilled the list.
  const release = hold('/oilapi/oilorder/oilProjectList')
  const late = oil.AC_getOilProjectList(asker())
  await changeRole(Role.oilBoss, createRouter({ history: createMemoryHistory(), routes: [] }))
  expect(oil.projectList).toEqual([])
  release()
  await late
  expect(oil.projectList).toEqual([])
})
