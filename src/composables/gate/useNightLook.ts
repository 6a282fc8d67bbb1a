import { onActivated, onDeactivated, watch } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** The user has chosen his shift at going to work, or else the clock tells. */
function worksAtNight() {
  const isAsked = is(useProjectStore().Selected.projectConfig.work.showWorkType, 1)
  const chosen = isAsked && localStorage.getItem('work_type_pop')
  return chosen ? chosen === '1' : is(useOrderStore().controlWorkType, 4)
}

/** A dark page for the night shift: the user's when the page is shown, or the one that `isNight` follows. */
export function useNightLook(isNight?: () => boolean) {
  // On the root, where the variables of all widgets are set.
  const { classList } = document.documentElement
  let isShown = false

  onActivated(() => {
    isShown = true
    classList.toggle('night', (isNight ?? worksAtNight)())
  })
  onDeactivated(() => {
    isShown = false
    classList.remove('night')
  })
  if (isNight) watch(isNight, (night) => isShown && classList.toggle('night', night))
}
