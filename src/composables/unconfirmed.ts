import { showNotify } from 'vant'

/** Milliseconds after which the next truck no longer waits for the phone's answer. A late release still counts. */
export const PATIENCE = 15000

/** The phone was given the truck's order, but hasn't answered. */
export const tellUnconfirmed = (plateNumber: string, advice = '') =>
  showNotify({ type: 'warning', message: `【${plateNumber}】已提交放行，手机尚未确认${advice}` })
