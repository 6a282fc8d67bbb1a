import { onActivated, onDeactivated } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** A dark page for the night shift, which the user chose at going to work or the clock tells. */
export function useNightLook() {
  const order = useOrderStore()
  const project = useProjectStore()
  // On the root, where the variables of all widgets are set.
  const { classList } = document.documentElement

  onActivated(() => {
    const isChosen = is(project.Selected.projectConfig.work.showWorkType, 1)
    const isNight = isChosen && localStorage.getItem('work_type_pop') === '1'
    classList.toggle('night', isNight || is(order.controlWorkType, 4))
  })
  onDeactivated(() => classList.remove('night'))
}
