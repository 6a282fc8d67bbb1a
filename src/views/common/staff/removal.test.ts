/*
 * Checks the questions asked before a person is removed, and the requests that follow a
 * confirmation. The helper builds the question for a role; the tests then confirm it and look at
 * the recorded requests and at the gone callback. Covered are the second confirmation for drivers
 * at work, the plain removals of the roles, and a refusal by the platform.
 */
import { expect, test, vi } from 'vitest'
import { usePlaceStore } from '@/store/place'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareAdminStore } from '@/store/wareAdmin'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { removals, type Member } from './removal'

/**
 * Only puts the question; nothing is removed before confirm() is called. The role number doubles
 * as the user's id, which is why the fleet boss appears as bossId 2 below.
 */
function remove(role: number, member: Member) {
  const platform = simulate({ role })
  Object.assign(useUserStore().info, { id: role, selectedRole: role })
  const gone = vi.fn()
  const question = removals[role](member, gone)
  return { platform, gone, question }
}

/**
 * Flattens a text, be it a string or a list of strings and coloured segments, into plain words
 * that can be searched.
 */
const words = (text: unknown) =>
  [text]
    .flat()
    .map((part) => (typeof part === 'string' ? part : (part as { text: string }).text))
    .join('')

// The excavator driver has two ids: 3010 is his staff record, which gets removed, and 10 his user,
// whose attendance is looked up. The request carries userId 13, the boss, though administrator 14
// sends it.
test.each([
  {
    role: Role.carBoss,
    member: { id: '3', diggeruserid: '', username: '刘德福', topName: '泥头车司机' },
    warning: '泥头车司机刘德福正在驾驶粤BD12345',
    path: '/truckapi/truck/deletedDriverNew',
    record: { bossId: 2, driverId: '3' },
  },
  {
    role: Role.diggerAdmin,
    member: { id: '3010', diggeruserid: '10', username: '李铁牛', topName: '挖机司机' },
    warning: '挖机司机李铁牛正在驾驶A01',
    path: '/diggerapi/digger/deletedDriver',
    record: { id: '3010', userId: 13, roleId: Role.diggerBoss, status: -1 },
  },
])('$warning: only a second confirmation removes him', async ({ role, member, warning, path, record }) => {
  const { platform, gone, question } = remove(role, member)
  // The first confirmation only finds out that the driver is at work and returns the next
  // question, so no removal may have been sent yet.
  const next = await question.confirm()
  expect(platform.calls(path)).toEqual([])
  expect(gone).not.toHaveBeenCalled()
  expect(words(next?.text)).toContain(warning)

  // Undefined means that no third question follows.
  expect(await next?.confirm()).toBeUndefined()
  expect(platform.calls(path)[0].params).toMatchObject(record)
  expect(gone).toHaveBeenCalledWith('移除成功')
})

const fromProject = '/api/user/deleteUserFromProject'

test.each([
  [
    Role.siteBoss,
    { id: '13', showRoleId: `${Role.diggerBoss}` },
    fromProject,
    { deleteUserId: '13', projectId: 101, roleId: `${Role.diggerBoss}` },
    undefined,
  ],
  [
    Role.placeBoss,
    { id: '8', showRoleId: `${Role.placeAdmin}` },
    fromProject,
    { deleteUserId: '8', projectId: 61, roleId: `${Role.placeAdmin}` },
    undefined,
  ],
  [
    Role.wareBoss,
    { id: '12', showRoleId: `${Role.wareBoss}` },
    fromProject,
    { deleteUserId: '12', projectId: 72, roleId: `${Role.wareBoss}` },
    undefined,
  ],
  [Role.oilBoss, { id: '6' }, '/oilapi/OilProject/delOilprojectMap', { manager_id: '6' }, '删除成功'],
  [Role.carBoss, { id: '23' }, '/truckapi/truck/deletedDriverNew', { bossId: 2, driverId: '23' }, '移除成功'],
  [
    Role.diggerBoss,
    { id: '3010', diggeruserid: '99' },
    '/diggerapi/digger/deletedDriver',
    { id: '3010', userId: 13 },
    undefined,
  ],
])('role %i removes %j', async (role, member: Member, path, record, message) => {
  useProjectStore().Selected.id = 101
  usePlaceStore().project = { id: 61 }
  // The yard has two ids, and the removal has to use 72, the project_id_FK.
  useWareAdminStore().project = { id: 71, project_id_FK: 72 }
  const { platform, gone, question } = remove(role, member)
  await question.confirm()
  expect(platform.calls(path)[0].params).toMatchObject(record)
  // Demands exactly one call. Without a message the expected list is [[]], one call with no
  // arguments at all, which differs from a call with undefined.
  expect(gone.mock.calls).toEqual([message ? [message] : []])
})

test('whom the server refuses to remove stays', async () => {
  const { platform, gone, question } = remove(Role.oilBoss, { id: '6' })
  // Can be set after the question was built, because the request is sent only on confirmation.
  platform.on('/oilapi/OilProject/delOilprojectMap', () => ({ status: -1, errmsg: '无权限' }))
  await expect(question.confirm()).rejects.toMatchObject({ errmsg: '无权限' })
  expect(gone).not.toHaveBeenCalled()
})
