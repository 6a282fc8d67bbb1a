import type { SoilTicketBatch } from '@/api/endpoints/place'
import type { Id } from '@/utils/loose'

/** The head of a `FactCard` about a batch or one of its tickets. */
export const batchHead = (batch?: SoilTicketBatch) => ({
  site: batch?.project_title,
  soilType: batch?.muck_type_name,
})

export const orDash = (value?: Id | null) => String(value ?? '') || '-'

/** "7/50" */
export const numberInBatch = (number?: Id, batch?: SoilTicketBatch) =>
  `${orDash(number)}/${orDash(batch?.count)}`
