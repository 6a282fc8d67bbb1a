import { sum, sumOf } from '../src/utils/loose.ts'

/** To two decimals, as the servers keep hours, litres, tons and money. */
export const rounded = (amount: number) => Number(amount.toFixed(2))

export const total: typeof sum = (values) => rounded(sum(values))

export const totalOf: typeof sumOf = (rows, field) => rounded(sumOf(rows, field))
