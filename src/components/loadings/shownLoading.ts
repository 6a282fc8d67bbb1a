import type { HeldLoading, ListedLoading } from '@/api/endpoints/digMachine'

/** A loading order from the server or from the phone. */
export type ShownLoading = Partial<ListedLoading> & Omit<HeldLoading, keyof ListedLoading>

/** The detail page of a row. In its query `type` marks a record of the phone, so the row's own stays out. */
export function loadingLink(record: ShownLoading, { isHeld = false } = {}) {
  const query: Record<string, string> = { isPrint: 'true' }
  for (const [name, value] of Object.entries(record))
    if (name !== 'type' && (typeof value === 'string' || typeof value === 'number'))
      query[name] = String(value)
  return { path: '/common/digMachineOrderInfo', query: isHeld ? { ...query, type: '1' } : query }
}
