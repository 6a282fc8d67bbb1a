import { onActivated, onDeactivated } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** A dark page for the night shift: the user has chosen it at going to work, or else the clock tells. */
export function useNightLook() {
  const order = useOrderStore()
  const project = useProjectStore()
  // On the root, where the variables of all widgets are set.
  const { classList } = document.documentElement

  onActivated(() => {
    const isAsked = is(project.Selected.projectConfig.work.showWorkType, 1)
    const chosen = isAsked && localStorage.getItem('work_type_pop')
    classList.toggle('night', chosen ? chosen === '1' : is(order.controlWorkType, 4))
  })
  onDeactivated(() => classList.remove('night'))
}
