import type { DiggerStaff } from '@/api/endpoints/digMachine'
import type { Id } from '@/utils/loose'

/** What a boss can let his administrators do, in the order in which it is offered. */
export const rights = {
  staff: { id: '9', title: '人员管理' },
  loading: { id: '8', title: '填写装车信息' },
  editApproval: { id: '3', title: '司机修改装车单需审批' },
  deleteApproval: { id: '4', title: '司机删除装车单需审批' },
  workTypes: { id: '5', title: '工作类型' },
  workContents: { id: '6', title: '工作内容' },
  hourFormat: { id: '7', title: '有效工时显示格式' },
}

/** Stored in place of no codes, so that an administrator without rights stays ticked. */
const NO_CODE = '-1'

export const codesOf = (permissions: string | null | undefined) =>
  String(permissions ?? '')
    .split(',')
    .map((code) => code.trim())
    .filter((code) => code && code !== NO_CODE)

/** One set of codes, and the entries of the administrators who hold it. */
export interface Grant {
  codes: Id[]
  ids: Id[]
}

/** `usual` holds while no administrator has a code. */
export function grantOf(administrators: DiggerStaff[], usual?: string): Grant {
  const ticked = administrators.filter(({ permissions }) => permissions)
  const held = ticked.map(({ permissions }) => codesOf(permissions)).filter((codes) => codes.length)
  return { codes: held.pop() ?? codesOf(usual), ids: ticked.map(({ id }) => id) }
}

export const sentGrant = ({ codes, ids }: Grant) => ({
  permissions: codes.map(String).sort().join() || (ids.length ? NO_CODE : ''),
  ids,
})
