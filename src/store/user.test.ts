/*
 * Checks how the user store starts from what is in localStorage, and what login, account changes
 * and signing out leave there. The server always answers with the same user, and `trv_app` is off,
 * so `GetInfo` takes the browser's path and depends on the stored record alone.
 */
import { beforeEach, expect, test } from 'vitest'
import { answerWith } from '@/api/testServer'
import { Role } from '@/utils/roles'
import { useUserStore } from './user'

const li = {
  token: 't',
  id: 7,
  mobile: '13800000007',
  username: '李四',
  roles: [Role.siteAdmin],
  trail_switch: 1,
}

beforeEach(() => {
  window.AppBaseConfig = { PRO_api: '' } as typeof window.AppBaseConfig
  window.trv_app = false
  answerWith(li)
})

// The broken record falls back to the separate keys. Roles may be JSON text: "[1,4]" becomes a
// list, while "boss" can't be parsed and gives an empty one.
test.each([
  ['nothing stored', {}, { id: 0, token: '', name: '', roles: [], selectedRole: 0 }],
  [
    'no JSON',
    { userinfo: '{', TOKEN: 't', USER_ID: '7', selectedRole: '4' },
    { id: 7, token: 't', selectedRole: Role.siteAdmin },
  ],
  [
    'an older record',
    { userinfo: '{"id":7,"name":"李四","roles":"[1,4]"}' },
    { id: 7, name: '李四', roles: [Role.siteBoss, Role.siteAdmin] },
  ],
  ['roles of no use', { userinfo: '{"id":7,"roles":"boss"}' }, { id: 7, roles: [] }],
])('starts with %s', (_, stored, info) => {
  // Storage is filled before the store is first used, because its state is read at creation.
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value!)
  expect(useUserStore().info).toMatchObject(info)
})

test('a login leaves nothing of the user before, and survives a reload', async () => {
  localStorage.setItem('print_num_data_3', '2')
  localStorage.setItem('userinfo', '{"id":1,"username":"张三"}')
  await useUserStore().login({ mobile: li.mobile, password: 'x' })
  expect(localStorage.getItem('print_num_data_3')).toBeNull()
  expect(JSON.parse(localStorage.getItem('userinfo')!)).toEqual({ ...li, avatar: '' })
  expect(localStorage.getItem('TOKEN')).toBe('t')
})

test('a change of the account keeps what it does not name', () => {
  const user = useUserStore()
  user.SET_INFO(li)
  // An empty name counts as not given.
  user.PATCH_INFO({ name: '', mobile: '13900000009' })
  expect(user.info).toMatchObject({ name: '李四', mobile: '13900000009', id: 7 })
})

test('signing out keeps the chosen role', async () => {
  const user = useUserStore()
  user.SET_INFO(li)
  await user.SetSelectRole(Role.driver)
  expect(user.pageFromType).toBe('carDriver')
  await user.SetSelectRole(Role.siteAdmin)
  expect(user.pageFromType).toBe('')
  user.CLEAR_INFO()
  // The role has its own key, which signing out doesn't remove, so it is read back.
  expect(user.info).toMatchObject({ id: 0, token: '', selectedRole: Role.siteAdmin })
  await expect(user.GetInfo()).rejects.toThrow('登陆失败')
})
