import { computed, ref } from 'vue'
import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import { onShown } from '@/composables/onShown'
import { useProjectStore } from '@/store/project'
import { latestOnly } from '@/utils/latestOnly'
import { is } from '@/utils/loose'

/** A switch that this phone keeps for the selected site. */
export function usePhoneSwitch(name: string, { byDefault }: { byDefault: boolean }) {
  const project = useProjectStore()
  const key = () => `${name}_${project.Selected.id}`
  const isSet = ref(false)
  const newest = latestOnly()

  async function read() {
    const isNewest = newest()
    const reply = await ask(jsbridge.getData, { key: key() })
    if (!reply || isUnanswered(reply) || !isNewest()) return
    isSet.value = succeeded(reply) ? is(String(reply.data?.value), 1) : byDefault
  }
  onShown(() => void read())

  return computed({
    get: () => isSet.value,
    set(on) {
      // Outdates the phone's pending answer, which would undo the user's change.
      newest()
      isSet.value = on
      jsbridge.saveData({ key: key(), value: on ? '1' : '0' })
    },
  })
}
