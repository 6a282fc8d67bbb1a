import { nextTick, ref } from 'vue'
import { dayText } from '@/utils/time'

/** True for a moment when the phone wakes on another day, so that its home is shown anew with today's figures. */
export const isHomeOutdated = ref(false)

let lastDay = dayText()

export async function wake(path: string) {
  const isNewDay = lastDay !== dayText()
  lastDay = dayText()
  if (!isNewDay || !path.endsWith('/home')) return
  isHomeOutdated.value = true
  await nextTick()
  isHomeOutdated.value = false
}
