import { usePage } from './usePage'
import { getPlatform } from '@/utils/page'

/** An Android keyboard covers the lower half of a form, so the focused field is scrolled to the middle. */
export function useTyping() {
  const page = usePage()
  const isAndroid = getPlatform() === 'Android'

  function reveal({ target }: Event) {
    const field = target as HTMLElement
    if (isAndroid && field.matches('input:not([readonly]), textarea'))
      page.later(100, () => field.scrollIntoView({ behavior: 'smooth', block: 'center' }))
  }
  return { isAndroid, reveal }
}
