import { onActivated, onDeactivated, watch } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { chosenShift } from '@/utils/chosenShift'
import { is } from '@/utils/loose'

/** Goes by the shift that the user chose at going to work, or else by the clock. */
function worksAtNight() {
  const order = useOrderStore()
  const isAsked = is(useProjectStore().Selected.projectConfig.work.showWorkType, 1)
  const chosen = isAsked && chosenShift.get()
  if (isAsked && !chosen) order.MU_control_work_type()
  return chosen ? chosen === '1' : is(order.controlWorkType, 4)
}

/** Dark mode for the night shift. Follows `isNight` if given, else the user's shift at each showing. */
export function useNightLook(isNight?: () => boolean) {
  // On <html>, where the theme's CSS variables are defined.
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
