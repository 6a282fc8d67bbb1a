import type { ServerUser } from '@/api/endpoints/user'
import { Role } from '../../src/utils/roles.ts'

/** Somebody with an account. Every password is 123456. */
export interface Person extends ServerUser {
  id: number
  mobile: string
  username: string
  token: string
  avatar: string
  roles: number[]
  password: string
  /** 4: added to a staff, but not registered yet. */
  status?: number
  /** His own settings. */
  config?: Record<string, number>
}

export function person(id: number, username: string, ...roles: number[]): Person {
  const mobile = `138000${String(id).padStart(5, '0')}`
  return {
    id,
    username,
    mobile,
    roles,
    password: '123456',
    token: `token-${id}`,
    avatar: '',
    trail_switch: 1,
  }
}

/** A person as other records embed him. */
export const contactOf = ({ id, username, mobile, avatar }: Person) => ({ id, username, mobile, avatar })

/** One for each role, whose id is the role's; then colleagues and a newcomer. */
export const people = () => [
  person(1, '陈建国', Role.siteBoss),
  person(2, '黄志强', Role.carBoss),
  person(3, '刘德福', Role.driver),
  person(4, '王小敏', Role.siteAdmin),
  person(5, '周永发', Role.oilBoss),
  person(6, '吴丽华', Role.oilAdmin),
  person(7, '郑大山', Role.placeBoss),
  person(8, '孙秀英', Role.placeAdmin),
  person(10, '李铁牛', Role.diggerDriver),
  person(11, '何金水', Role.wareBoss),
  person(12, '罗燕', Role.wareAdmin),
  person(13, '高志远', Role.diggerBoss),
  person(14, '梁文斌', Role.diggerAdmin),
  person(21, '赵一平', Role.siteAdmin),
  person(22, '马国庆', Role.driver),
  person(23, '徐海涛', Role.driver),
  person(24, '冯军', Role.carBoss),
  person(28, '钱小芳', Role.placeAdmin),
  person(31, '周大力', Role.diggerDriver),
  person(99, '新用户'),
]
