/*
 * Names the shifts that a calendar can offer, picks those that fit its options, and recognises the
 * special ones by their id.
 */
import type { Shift } from '@/store/common'
import { isRole, Role } from '@/utils/roles'
import type { CalendarOptions } from './options'

const names = { 24: '24小时', day: '白班', night: '晚班', all: '白晚班', add: '加班', DIY: '自定义' }

/**
 * The key 24 is a number but a shift's id is text, so it becomes "24", which the comparisons by id
 * rely on.
 */
const shift = (id: keyof typeof names): Shift => ({ id: String(id), txt: names[id] })

export const wholeDays = shift(24)
export const nightShift = shift('night')
export const customPeriod = shift('DIY')

/** Whether it is a custom period, which is not shared with other pages. */
export const isCustom = ({ id }: Shift) => id === customPeriod.id
export const isWholeDays = ({ id }: Shift) => id === wholeDays.id

export const isDiggerBoss = ({ userType }: CalendarOptions) => isRole(userType, Role.diggerBoss)

export function shiftsFor(options: CalendarOptions) {
  const usual = [wholeDays, shift('day'), nightShift, shift('all')]
  // This comes before `showCustom` is looked at, so an excavator boss gets overtime but no custom
  // period.
  if (isDiggerBoss(options)) return [...usual, shift('add')]
  return options.showCustom ? [...usual, customPeriod] : usual
}
