import { watch } from 'vue'
import { usePage } from '@/composables/usePage'
import { useProjectStore } from '@/store/project'

/** Runs each time the page is shown; after a new start of the app only once the site's configuration is there. */
export function useSiteReady(action: () => void) {
  const page = usePage()
  const project = useProjectStore()
  let isShown = () => false

  const act = () => {
    if (isShown() && project.isConfigLoaded) action()
  }
  page.onShown(() => {
    isShown = page.visit()
    act()
  })
  watch(() => project.isConfigLoaded, act)
}
