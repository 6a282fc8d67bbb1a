/*
 * Describes the fields of the machine form and checks what is typed into them. machineFields
 * drives it all: formOf reads a record by its keys, and problemOf walks it in order, so the order
 * of the entries decides which problem is told first.
 */
import type { MachineFields, SiteDiggerInfo } from '@/api/endpoints/digMachine'
import { camelToSnake } from '@/utils/text'
import { isValidMobile } from '@/utils/validate'

export const machineFields: { key: keyof MachineFields; label: string; max: number; required?: true }[] = [
  { key: 'name', label: '挖机名称', max: 20, required: true },
  { key: 'styleNumber', label: '机型', max: 50, required: true },
  { key: 'brand', label: '品牌', max: 20, required: true },
  { key: 'director', label: '负责人', max: 20, required: true },
  { key: 'directorMobile', label: '负责人电话', max: 11, required: true },
  { key: 'engine', label: '发动机型号', max: 20 },
  { key: 'tonnage', label: '整机工作重量', max: 20 },
  { key: 'bucket', label: '铲斗容量', max: 20 },
  { key: 'fuelTank', label: '燃油箱', max: 20 },
  { key: 'remarks', label: '备注', max: 20 },
]

/** The form of a record, or an empty one. */
export function formOf(record?: SiteDiggerInfo) {
  // The record has its keys in snake case, so styleNumber is read from style_number. Missing and
  // null values become empty texts, which lets problemOf compare plain strings.
  const textOf = (key: string) => String(record?.[camelToSnake(key) as keyof SiteDiggerInfo] ?? '')
  return Object.fromEntries(machineFields.map(({ key }) => [key, textOf(key)])) as MachineFields
}

/** The first thing that keeps the form from being saved. */
export function problemOf(form: MachineFields, record?: SiteDiggerInfo) {
  for (const { key, label, required } of machineFields) {
    if (required && !form[key]) return `${label}不能为空`
    if (key === 'directorMobile' && !isValidMobile(form[key])) return `请正确输入${label}`
  }
  const saved = formOf(record)
  // An empty new form never gets this far, since its required fields fail above.
  if (machineFields.every(({ key }) => form[key] === saved[key])) return '无修改任何内容'
}
