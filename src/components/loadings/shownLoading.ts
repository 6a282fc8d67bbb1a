import type { HeldLoading, ListedLoading } from '@/api/endpoints/digMachine'

/** A loading order from the server or from the phone. */
export type ShownLoading = Partial<ListedLoading> & Omit<HeldLoading, keyof ListedLoading>

/** The link to a row's details. The query's `type` marks a phone record, so the row's `type` is left out. */
export function loadingLink(record: ShownLoading, { isHeld = false } = {}) {
  const query: Record<string, string> = { isPrint: 'true' }
  for (const [name, value] of Object.entries(record))
    if (name !== 'type' && (typeof value === 'string' || typeof value === 'number'))
      query[name] = String(value)
  return { path: '/common/digMachineOrderInfo', query: isHeld ? { ...query, type: '1' } : query }
}
