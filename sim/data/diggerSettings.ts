import { perWorld } from '../world.ts'

/** Status 1 is in use, -1 is not. */
const titled = (firstId: number, ...titles: string[]) =>
  titles.map((title, i) => ({ id: firstId + i, title, status: 1 }))

const workItem = (id: number, type: number, work_items: string, show_hours = 1, show_count = 1) => ({
  id,
  type,
  work_items,
  show_hours,
  show_count,
  status: 1,
})

/** Type 1 is a kind of work, 2 a content, 0 a plain work matter. */
export const workItemsOf = perWorld(() => [
  workItem(841, 1, '装车'),
  workItem(842, 1, '台班', 1, 0),
  workItem(843, 1, '计车', 0, 1),
  { ...workItem(844, 1, '转场', 0, 0), status: -1 },
  workItem(851, 2, '土方开挖'),
  workItem(852, 2, '平整场地'),
  workItem(853, 2, '修边坡'),
  workItem(861, 0, '清理路面'),
  workItem(862, 0, '破碎石方'),
  workItem(863, 0, '挖排水沟'),
])

export const companiesOf = perWorld(() => titled(801, '鹏城移动加油', '粤海油品配送'))
export const soilTypesOf = perWorld(() => titled(811, '黄土', '淤泥', '石方'))
export const carTypesOf = perWorld(() => titled(821, '后八轮', '前四后八', '半挂'))
export const hoppersOf = perWorld(() => [12, 16, 18].map((hopper, i) => ({ id: 831 + i, hopper, status: 1 })))

/** An excavator administrator's user id → his codes, joined by ",". */
export const permissionsOf = perWorld(() => new Map([[14, '5,6,8,9']]))
