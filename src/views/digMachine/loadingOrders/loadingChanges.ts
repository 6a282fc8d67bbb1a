/*
 * Describes in words how a loading order was changed. `calcAmendcon` walks the keys of the later
 * state and hands both states to the rule of that key, which returns a label with the old and new
 * value, or false for no line. Keys without a rule are passed over, and the lines follow the order
 * of the keys.
 */
import type { LoadingValues } from '@/api/endpoints/digMachine'
import { changeLine } from '@/components/orders/history/changeLines'
import { sameId, toNumber, type Id } from '@/utils/loose'

type Value = Id | null | undefined
type Rule = (before: LoadingValues, after: LoadingValues) => [label: string, old: Value, now: Value] | false

const squares = (amount: Value) => `${amount || '-'}方`
/**
 * Both ids must be set, so a hopper going from 0 to 3 gives no line.
 */
const isOther = (old: Value, now: Value) => !!old && !!now && !sameId(old, now)

const rules: Record<string, Rule | undefined> = {
  project_mucktype_title: ({ project_mucktype_title: old, mucktype }, { project_mucktype_title: now }) =>
    (old || '') !== (now || '') && ['土类型', old || mucktype?.title, now],
  mucktype_id: (before, after) =>
    isOther(before.mucktype_id, after.mucktype_id) && [
      '土类型',
      before.mucktype?.title,
      after.mucktype?.title,
    ],
  // Here 0 is a real value and -1 stands for a missing one: 0 to 2 gives a line, while 2 to "2"
  // doesn't.
  cartype_id(before, after) {
    const [old, now] = [before, after].map(({ cartype_id }) => toNumber(cartype_id, -1))
    return old >= 0 && now >= 0 && old !== now && ['车型', before.cartype?.title, after.cartype?.title]
  },
  // Nothing is compared: the key's presence in the later state is enough, so 18 to 18 still gives
  // a line.
  project_hopper: (before, after) => [
    '方数',
    squares(before.project_hopper || before.hopper?.hopper),
    squares(after.project_hopper),
  ],
  hopper_id: (before, after) =>
    isOther(before.hopper_id, after.hopper_id) && [
      '方数',
      squares(before.hopper?.hopper),
      squares(after.hopper?.hopper),
    ],
  car_plate_number: (before, after) => ['泥头车牌', before.car_plate_number, after.car_plate_number],
}

/** A line for each changed field of a loading order. */
export const calcAmendcon = (before?: LoadingValues | null, after?: LoadingValues | null) =>
  Object.keys(after ?? {}).flatMap((key) => {
    const change = rules[key]?.(before ?? {}, after!)
    return change ? [changeLine(...change)] : []
  })
