import type { ServerUser } from '@/api/user'

/** Somebody with an account. Every password is 123456. */
export interface Person extends ServerUser {
  id: number
  mobile: string
  username: string
  token: string
  roles: number[]
  password: string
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

/** One for each role, whose id is the role's; then colleagues and a newcomer. */
export const people = () => [
  person(1, '陈建国', 1),
  person(2, '黄志强', 2),
  person(3, '刘德福', 3),
  person(4, '王小敏', 4),
  person(5, '周永发', 5),
  person(6, '吴丽华', 6),
  person(7, '郑大山', 7),
  person(8, '孙秀英', 8),
  person(10, '李铁牛', 10),
  person(11, '何金水', 11),
  person(12, '罗燕', 12),
  person(13, '高志远', 13),
  person(14, '梁文斌', 14),
  person(21, '赵一平', 4),
  person(22, '马国庆', 3),
  person(23, '徐海涛', 3),
  person(24, '冯军', 2),
  person(99, '新用户'),
]
