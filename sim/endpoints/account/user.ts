/*
 * Answers the app's configuration, login, lookup and account removal, the last three by mobile
 * number in world.people, so a removed person can no longer log in.
 */
import { Role } from '../../../src/utils/roles.ts'
import { contactOf } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { accountOf } from '../../world.ts'

serve({
  // Without a map key the app shows no maps.
  '/api/app/config': ({ phone }) => (phone.hasMap ? { amap: { web_key: 'simulated' } } : {}),
  '/api/user/login': (world, { mobile, password }) => {
    const person = world.people.find((one) => one.mobile === mobile)
    // An unknown number and a wrong password get the same answer.
    return person && person.password === password ? accountOf(person) : refuse('手机号或密码错误')
  },
  '/api/user/getInfoByMobile': (world, { mobile, roleId }) => {
    const person = world.people.find((one) => one.mobile === mobile)
    if (!person) return refuse('用户不存在', -3)
    const role = Number(roleId)
    // Only the car boss role is checked; another role is echoed back even if the person lacks it.
    if (role === Role.carBoss && !person.roles.includes(role)) return refuse('该用户没有此角色', -4)
    const driverSign = person.roles.includes(Role.driver) ? world.sites.map(({ id }) => id) : []
    return { ...contactOf(person), userId: person.id, roleId: role, config: { ...person.config }, driverSign }
  },
  '/api/user/logOffUser': (world, { mobile }) => {
    // Puts a new array in place, so code that kept the old one still sees the person.
    world.people = world.people.filter((one) => one.mobile !== mobile)
  },
})
