import { usePage } from './usePage'
import { getPlatform } from '@/utils/page'

/** An Android keyboard covers the lower half of a form; the field that it opens for moves above it. */
export function useTyping() {
  const page = usePage()
  const isAndroid = getPlatform() === 'Android'

  function reveal({ target }: Event) {
    const field = target as HTMLInputElement
    if (isAndroid) page.later(100, () => field.scrollIntoView({ behavior: 'smooth', block: 'center' }))
  }
  return { isAndroid, reveal }
}
