import { showToast } from 'vant'
import { integerPartOf } from '@/utils/text'

/** Why a pasted number is refused: filtering or cutting it would silently give another number. */
export function pasteFault(pasted: string, maxlength: number) {
  if (/-\s*[\d.]|\d\.?e[+-]?\d|^\s*0x/i.test(pasted)) return '请输入正确的数字'
  if (integerPartOf(pasted).length > maxlength) return `最多输入${maxlength}位数字`
}

/** For a number field's `beforeinput`. */
export function checkPaste(input: InputEvent, maxlength = Infinity) {
  const fault = pasteFault(input.data ?? '', maxlength)
  if (!fault) return
  input.preventDefault()
  showToast(fault)
}
