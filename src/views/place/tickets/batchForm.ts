/*
 * Holds the rules for selling a new batch: the empty form, its fields, how the amounts are tidied,
 * the check and the shape in which it is sent. Values stay text while they are edited, and
 * `sentForm` turns the three amounts into numbers. `formatAmounts` works on the form in place and
 * has to run before `validatorData`, or the check sees the raw text.
 */
import { cleanText, hasNoEmoji, sanitizeDecimalInput } from '@/utils/text'
import { isValidMobile } from '@/utils/validate'

export const emptyForm = () => ({
  projectTitle: '',
  purchaserName: '',
  mobile: '',
  carHopper: '',
  count: '',
  money: '',
  ticketRemark: '',
})
export type BatchForm = ReturnType<typeof emptyForm>

export const cleanName = (text: string) => cleanText(text, { spaces: true })

/** Formatted when it is left. An amount above the cap becomes the cap less one. */
const amountUpTo = (cap: number) => ({
  inputmode: 'decimal' as const,
  formatTrigger: 'onBlur' as const,
  formatter(text: string) {
    const amount = Number(sanitizeDecimalInput(text))
    // With a cap of 100, "150" becomes "99" while "100" stays. Zero and NaN both become an empty
    // text, which `validatorData` then reports as a field not filled in.
    return String((amount > cap ? cap - 1 : amount) || '')
  },
})

interface FormField {
  name: keyof BatchForm
  label: string
  maxlength?: number
  formatter?: (text: string) => string
  type?: 'tel'
}

const buyerFields: FormField[] = [
  { name: 'projectTitle', label: '泥头', maxlength: 11, formatter: cleanName },
  { name: 'purchaserName', label: '购票人', maxlength: 5, formatter: cleanName },
  { name: 'mobile', label: '联系方式', maxlength: 11, type: 'tel' },
]

const amountFields: FormField[] = [
  { name: 'carHopper', label: '车斗大小', ...amountUpTo(100) },
  { name: 'count', label: '土票数量', maxlength: 20, ...amountUpTo(10_000) },
  { name: 'money', label: '票面金额', maxlength: 20, ...amountUpTo(100_000) },
]

export const fieldGroups = [buyerFields, amountFields]

/** Formats the amounts before sending: on some phones tapping a button doesn't blur the field. */
export function formatAmounts(form: BatchForm) {
  for (const { name, formatter } of amountFields) form[name] = formatter!(form[name])
}

/** What is wrong with the form, if anything. */
export function validatorData(form: BatchForm, muckTypeName: string) {
  // The first fault in the order of the fields wins, and returning nothing means the form may be
  // sent.
  for (const { name, label } of fieldGroups.flat()) {
    if (!form[name]) return `请输入${label}`
    if (name === 'mobile' && !isValidMobile(form.mobile)) return '手机号格式不正确'
  }
  if (!hasNoEmoji(form.ticketRemark)) return '土票说明不能存在特殊符号或者表情，请正确填写'
  // The formatter caps the count but doesn't round it, so a fraction can still arrive here.
  if (!Number.isInteger(Number(form.count))) return '土票数量请输入正确的格式，只能为整数！'
  if (!muckTypeName) return '请选择或者输入土类型'
}

/** The form as it is sent. */
export const sentForm = ({ carHopper, count, money, ticketRemark, ...buyer }: BatchForm) => ({
  ...buyer,
  carHopper: Number(carHopper),
  count: Number(count),
  money: Number(money),
  ticketRemark: ticketRemark || undefined,
})

/**
 * A text that isn't a number makes the product NaN, which is shown as "0.00"; 15 times 200 gives
 * "3000.00".
 */
export const totalOf = ({ money, count }: BatchForm) => (Number(money) * Number(count) || 0).toFixed(2)
