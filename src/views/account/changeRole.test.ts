import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { changeRole } from './changeRole'

test('each role finds its own site and shift again', async () => {
  simulate({ role: Role.siteAdmin })
  const user = useUserStore()
  const router = createRouter({ history: createMemoryHistory(), routes: [] })
  async function workAt(projectId: number, shift: string) {
    await user.ToWork({ projectId })
    localStorage.setItem('work_type_pop', shift)
  }
  async function dutyAs(role: Role) {
    await changeRole(role, router)
    expect(JSON.parse(localStorage.getItem(`work${user.info.id}`) ?? '{}')).toEqual(user.working)
    return [user.working.projectId, localStorage.getItem('work_type_pop')]
  }

  await workAt(103, '1')
  expect(await dutyAs(Role.siteAdmin)).toEqual([103, '1'])
  expect(await dutyAs(Role.driver)).toEqual([undefined, null])
  await workAt(101, '0')
  expect(await dutyAs(Role.oilBoss)).toEqual([undefined, null])
  expect(await dutyAs(Role.siteAdmin)).toEqual([103, '1'])
  expect(await dutyAs(Role.driver)).toEqual([101, '0'])

  // He goes off duty, and another user of the phone leaves it in another role.
  await user.ToWork({})
  localStorage.removeItem('work_type_pop')
  await user.SetSelectRole(Role.oilBoss)
  expect(await dutyAs(Role.driver)).toEqual([undefined, null])
})
