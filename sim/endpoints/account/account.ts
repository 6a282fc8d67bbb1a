/*
 * Answers requests about registration, SMS codes, driver certification, help texts and the
 * signed-in person's own profile. Handlers read the world and the sent fields and return data,
 * null, a refusal or a Reply. The handlers that edit a profile go through change, which writes to
 * the person in place, refreshes the phone and ends with the answer of done.
 */
import { Role } from '../../../src/utils/roles.ts'
import { help } from '../../data/help.ts'
import type { Person } from '../../data/people.ts'
import { Reply, refuse } from '../../server/reply.ts'
import { serve, serveInfo } from '../../server/serve.ts'
import { accountOf, tell, type World } from '../../world.ts'

/** The only code that any SMS brings. */
const SMS_CODE = '123456'

serve({
  '/api/user/isRegister': (world, { mobile }) =>
    world.people.some((one) => one.mobile === mobile) ? null : refuse('手机号未注册', -4),
  '/api/sms/send': () => null,
  '/api/sms/verify': (_world, { code }) => (code === SMS_CODE ? null : refuse('验证码错误')),

  // Truck drivers are certified, and their bosses get the money.
  '/api/trucking/driverInfo': (_world, _fields, user) => ({
    auths: [{ third_audit_status: user?.roles.includes(Role.driver) ? 1 : 0 }],
    payee: user?.roles.includes(Role.carBoss) ? user.username : '',
  }),
  '/api/uploader/getUploadParams': () => ({ policy: 'any', signature: 'any', accessKeyId: 'any' }),

  '/api/user/getCategorize': () => help,
  '/api/user/getProblemById': (_world, { id }) =>
    help.flatMap(({ problem }) => problem).find((one) => one.id === Number(id)) ?? refuse('问题不存在'),
})

const done = () => new Reply({ response_code: 200 })

/** Changes a person, and updates the phone's signed-in user too. */
function change(world: World, person: Person | undefined, changed: Partial<Person>) {
  if (!person) return refuse('用户不存在')
  Object.assign(person, changed)
  // Comes after the assignment, so that accountOf reads the new values. A person who isn't signed
  // in on the phone is changed without a tell.
  if (world.phone.user?.id === person.id) tell(world, { phone: { user: accountOf(person) } })
  return done()
}

// An empty or missing name or avatar is left out of the change: { name: '', avatar: 'a.png' } sets
// the avatar alone. A wrong old password doesn't reach change, so nothing is written.
serveInfo({
  '/terravo/api/user/findMoreInf': (_world, _fields, user) =>
    user && { username: user.username, avatar: user.avatar },
  '/terravo/api/user/modifyMoreInf': (world, { name, avatar }, user) =>
    change(world, user, { ...(name && { username: name }), ...(avatar && { avatar }) }),
  '/terravo/api/user/modifyMobile': (world, { mobile }, user) => change(world, user, { mobile }),
  '/terravo/api/user/resetPassword': (world, { oldPwd, newPwd }, user) =>
    user?.password === oldPwd
      ? change(world, user, { password: newPwd })
      : new Reply({ status: -1, msg: '原密码错误' }),
})
