import { toNumber, type Id } from '@/utils/loose'

/** Cubic metres or tons. */
export const quantity = (amount?: Id) => (toNumber(amount, 0) > 0 ? Number(amount).toFixed(2) : 0)
