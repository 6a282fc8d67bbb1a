/*
 * Rewrites the top-level keys of an order from the phone; nested objects keep theirs, and an
 * absent order gives an empty record.
 */
import { parseJson } from './json'
import { camelToSnake } from './text'

const RENAMED: Record<string, string> = {
  plateNumber: 'car_plate_number',
  dumper_company: 'dump_company',
}

/** A release order as the native app keeps it, under the server's field names. */
export function nativeOrderToServerOrder(order: object | null | undefined) {
  const result: Record<string, unknown> = {}
  for (const [key, value] of Object.entries(order ?? {})) {
    if (key === 'manageOutName') result.manager_out = { username: value }
    else result[RENAMED[key] ?? camelToSnake(key)] = value
  }
  // Must follow the loop, which has put diggerLoadingInfo under this name. An empty place isn't
  // copied.
  const { muckplace_related } = parseJson<{ muckplace_related?: object }>(result.digger_loading_info, {})
  if (Object.keys(muckplace_related ?? {}).length) result.muckplace_related = muckplace_related
  return result
}
