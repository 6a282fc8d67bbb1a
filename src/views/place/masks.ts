import type { PlaceSeeData } from '@/api/endpoints/place'
import { onShown } from '@/composables/onShown'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { useUserStore } from '@/store/user'
import { isOn } from '@/utils/loose'
import { Role } from '@/utils/roles'

export type Limit = Exclude<keyof PlaceSeeData, 'isSeeData'>

/** What stands instead of a value, by the kind of page and the field: the limit that hides it, and its text. */
const masks = {
  /** The data panel, the ticket check and the detail of a used ticket. */
  ticket: {
    batch: ['isSeeBatch', '****'],
    code: ['isSeeCode', '****'],
    buyer: ['isSeePurchaser', '***'],
    used: ['isSeeUseNum', '**** 张'],
  },
  batchCard: {
    batch: ['isSeeBatch', ' **** '],
    buyer: ['isSeePurchaser', ' ***'],
    total: ['isSeeTotal', '****张'],
    used: ['isSeeUseNum', '****张'],
    waiting: ['isSeeWaitNum', '****张'],
  },
  records: {
    batch: ['isSeeBatch', ' **** '],
    usedCode: ['isSeeUseNum', ' **** '],
    unusedCode: ['isSeeCode', '****'],
    printRange: ['isSeeCode', ' **** '],
  },
  /** The counts in the use record's tabs would give away what the batch card hides. */
  tabs: {
    used: ['isSeeUseNum', '**'],
    unUse: ['isSeeWaitNum', '**'],
  },
} satisfies Record<string, Record<string, [Limit, string]>>

export function isMasked(limit: Limit) {
  if (!useUserStore().actsAs(Role.placeAdmin)) return false
  const { seeDataLimit, limitKey } = usePlaceAdminStore()
  const { state = 'asking', placeSeeData: limits } = seeDataLimit[limitKey] ?? {}
  if (state !== 'limited') return state === 'asking'
  return isOn(limits?.isSeeData) && isOn(limits?.[limit])
}

/** `masked('ticket', 'batch', number)`: the value, or its mask. A page that shows any calls `useLimits`. */
export function masked<Kind extends keyof typeof masks, Value>(
  kind: Kind,
  field: keyof (typeof masks)[Kind],
  value: Value,
) {
  const [limit, text] = masks[kind][field] as [Limit, string]
  return isMasked(limit) ? text : value
}

/** For an administrator's work pages: restores his limits and settings after a page reload. */
export function useLimits() {
  onShown(() => {
    if (useUserStore().actsAs(Role.placeAdmin)) usePlaceAdminStore().resumeWork()
  })
}
