import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import { filterData, withoutLeadingZeros } from '@/components/form/amount'
import { is, type Id } from '@/utils/loose'
import { camelToSnake, cleanText } from '@/utils/text'
import { basicLines, registrationLines, type FormLine } from './fields'

/** Texts, by the request's keys. */
export type MachineForm = Record<string, string>

type Machine = Partial<DiggerMachine>

const lines = [...basicLines, ...registrationLines]
const keys = [...lines.map(({ key }) => key), 'trvPlateEndDate']

const stored = (machine: Machine, key: string) => (machine[camelToSnake(key) as keyof Machine] ?? '') as Id

/** The form of a machine, or an empty one. */
export function formOf(machine: Machine = {}): MachineForm {
  const form = Object.fromEntries(keys.map((key) => [key, String(stored(machine, key))]))
  return { ...form, powerType: String(machine.power_type || 1) }
}

export const isChanged = (form: MachineForm, machine: Machine) =>
  keys.some((key) => {
    const before = stored(machine, key)
    return typeof before === 'number' ? !is(form[key], before) : form[key] !== before
  })

/** What a line keeps of the text that is typed into it. */
export function keptText({ kind }: Pick<FormLine, 'kind'>, typed: string) {
  if (kind === 'amount') return filterData(withoutLeadingZeros(typed), 9999999999)
  const text = cleanText(typed, { quotes: true })
  return kind === 'code' ? text.replace(/[\u4e00-\u9fa5\s]/g, '') : text
}

const twoCharacters = { number: '挖机编号', engine: '发动机编号', styleNumber: '挖机机型', brand: '挖机品牌' }

/** The first thing that keeps the form from being sent: told as a `toast`, or as an `error` under its line. */
export function faultOf(form: MachineForm): { key: string; toast?: string; error?: string } | undefined {
  const missing = lines.find(({ key, required }) => required && !form[key])
  if (missing) {
    const { key, label, kind, choices } = missing
    if (choices) return { key, toast: `请勾选${label}` }
    if (kind === 'photo') return { key, error: `请拍摄${label}` }
    return { key, error: `${kind === 'day' ? '请选择' : '请输入'}${label}` }
  }
  const short = Object.entries(twoCharacters).find(([key]) => form[key].length < 2)
  if (short) return { key: short[0], toast: `${short[1]}最少需要输入2个字符` }
}

export const requestOf = (form: MachineForm) => ({ ...form, powerType: Number(form.powerType) })
