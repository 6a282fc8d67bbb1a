import { showToast } from 'vant'
import { computed, shallowRef } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { onShown } from '@/composables/onShown'
import { useAnswer, type Loading } from '@/composables/useAnswer'
import { outcomeOf } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'

/** Shared, because the next page may read what this one is still saving. */
let lastSave: Promise<unknown> = Promise.resolve()

/**
 * A record that is read each time the page is shown and saved whole at each tap, but only after that read.
 * Saves are queued, not cancelled: a cancelled request could still reach the server after the next one.
 */
export function useSavedChoice<Data>(
  read: () => Promise<Data>,
  write: (record: Data) => Promise<unknown>,
  { skipsOvertaken = false, keep = false, quiet = false, loading = {} as Loading } = {},
) {
  const answer = useAnswer<Data>(async () => ({ data: await lastSave.then(read) }), loading)
  const unsaved = shallowRef<Data>()
  const newest = latestOnly()
  onShown(() => void answer.reload({ keep }))

  async function save(record: Data) {
    if (answer.state.value !== 'ready') return
    const isNewest = newest()
    unsaved.value = record
    const isSkipped = () => skipsOvertaken && !isNewest()
    const saving = lastSave.then(() => (isSkipped() ? false : write(record).then(() => true)))
    lastSave = saving.catch(() => {})
    try {
      if ((await saving) && answer.state.value === 'ready') answer.data.value = record
      if (!quiet && !isSkipped()) showToast('设置成功')
    } catch (failure) {
      // Nothing to tell if a newer save is queued: it carries this choice too.
      if (isNewest()) {
        tellFailure(failure, { lost: '网络信号差!' })
        if (outcomeOf(failure) === 'refused') void answer.reload({ keep: true })
      }
    }
    if (isNewest()) unsaved.value = undefined
  }

  return {
    answer,
    /** Shows the user's choice at once while it is being saved; after a failure it is the stored one again. */
    shown: computed(() => unsaved.value ?? answer.data.value),
    save,
  }
}
