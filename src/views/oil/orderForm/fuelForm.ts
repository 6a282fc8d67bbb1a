import type { FuelForm } from '@/store/oil/orders'

export const materials = [
  {
    type: 1,
    name: '加油',
    amount: 'oil_amount',
    price: 'oil_price',
    total: 'oil_total',
    pricePlaceholder: '请输入油量单价(元/L)',
  },
  {
    type: 2,
    name: '尿素',
    amount: 'urea_amount',
    price: 'urea_price',
    total: 'urea_total',
    pricePlaceholder: '请输入尿素单价(元/kg)',
  },
] as const

export type Material = (typeof materials)[number]

/** Drops leading zeros; zeros alone stay. */
export const normaliseNumber = (text: string) => text.replace(/^0+(?=[1-9]|0\.)/, '')

/** Keeps only the characters that a vehicle's number or plate may hold. */
export const vehicleSigns = (text: string) => text.replace(/[^a-z\d\u4e00-\u9fa5]/gi, '')

/** Rounds the floating-point product as it is: 1 × 2.675 gives 2.67. */
export const totalOf = (price: string, amount: string) =>
  price && amount ? (Number(price) * Number(amount)).toFixed(2) : ''

const numbers = ['oil_amount', 'oil_price', 'urea_amount', 'urea_price', 'mileage', 'work_time'] as const

/** Normalises the form in place before sending: the tap may come before a field's blur event. */
export function normalise(form: FuelForm) {
  for (const name of numbers) form[name] = normaliseNumber(form[name])
  return form
}

export function amountFault({ oil_amount, urea_amount }: FuelForm) {
  if (!oil_amount && !urea_amount) return '请输入加油数量或尿素数量'
  if (!Number(oil_amount) && !Number(urea_amount)) return '加油数量和加尿素数量不能都为0'
}

export const sentAmounts = (form: FuelForm) => ({
  oil_amount: form.oil_amount || 0,
  oil_price: form.oil_price || 0,
  oil_total: form.oil_total || 0,
  urea_amount: form.urea_amount || 0,
  urea_price: form.urea_price || 0,
  urea_total: form.urea_total || 0,
})
