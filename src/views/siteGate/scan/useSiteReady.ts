import { watch } from 'vue'
import { usePage } from '@/composables/usePage'
import { useProjectStore } from '@/store/project'

/**
 * Runs each time the page is shown, once the site's configuration is there. After a new start of the app that is
 * the phone's copy at first: if the server's is another one, the action runs again.
 */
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
  watch(() => project.isConfigLoaded && JSON.stringify(project.Selected.projectConfig), act)
}
