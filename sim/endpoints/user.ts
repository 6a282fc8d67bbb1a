/*
 * Answers the app's account requests from the world's list of people, searching by mobile and
 * returning a refusal when nobody fits; logging off replaces that list, so later requests no
 * longer find the person.
 */
import { accountOf } from '../world.ts'
import { refuse, type Endpoints } from './table.ts'

export const userEndpoints: Endpoints = {
  // Without a map key the app shows no maps.
  '/api/app/config': () => ({}),
  '/api/user/login': (world, { mobile, password }) => {
    const person = world.people.find((one) => one.mobile === mobile)
    // An unknown mobile and a wrong password get the same refusal.
    return person && person.password === password ? accountOf(person) : refuse('手机号或密码错误')
  },
  '/api/user/getInfoByMobile': (world, { mobile }) => {
    const person = world.people.find((one) => one.mobile === mobile)
    return person ? { ...accountOf(person), config: {} } : refuse('用户不存在', -3)
  },
  '/api/user/getConfig': () => ({ authority: {} }),
  '/api/user/setConfig': () => null,
  '/api/user/userList': (world, { roleId }) =>
    world.people.filter((one) => one.roles.includes(Number(roleId))).map(accountOf),
  '/api/user/getSpecialUser': () => ({ ids: [], users: [] }),
  '/api/user/setSpecialUser': () => null,
  '/api/user/logOffUser': (world, { mobile }) => {
    world.people = world.people.filter((one) => one.mobile !== mobile)
  },
}
