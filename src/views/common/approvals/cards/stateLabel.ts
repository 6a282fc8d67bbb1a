import { is } from '@/utils/loose'

type Labels = Record<string, string>

/** Each kind of request has its own codes: those that wait for an answer, and the words for the others. */
const states = {
  join: [[0, 1], { 2: '已同意', 3: '已拒绝', 4: '审核中', 5: '已失效' }],
  change: [[0], { 2: '已同意', 3: '已拒绝', 4: '已失效' }],
  order: [[0], { '-1': '已拒绝', 1: '审核中', 2: '已同意', 3: '已拒绝' }],
  hailing: [[2], { 0: '未审核', 1: '已拒绝', 3: '已同意' }],
  work: [[0], { 1: '已同意' }],
} satisfies Record<string, [number[], Labels]>

/** The status text that replaces the buttons; undefined for the person who has to decide. */
export function stateLabel(kind: keyof typeof states, status: number | string | undefined, decides: boolean) {
  const [waiting, labels]: [number[], Labels] = states[kind]
  if (waiting.some((code) => is(status, code))) return decides ? undefined : '审核中'
  return labels[status ?? ''] ?? ''
}
