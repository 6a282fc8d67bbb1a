import { ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { usePage } from '@/composables/usePage'
import { latestOnly } from '@/utils/latestOnly'

/** Wrappers for a scan's promises. Both abort the scan if another has begun or the page was left. */
export interface Waiting {
  /** Waits for the phone, or for the user. */
  hear: <Answer>(answer: Promise<Answer>) => Promise<Answer>
  /** Waits for the server. */
  lookUp: <Answer>(answer: Promise<Answer>) => Promise<Answer>
}

/** Gives the address of the truck's next page, or nothing when it goes no further. */
export type Scan = (waiting: Waiting) => Promise<string | void>

/** Runs the scans of a page, so that no late answer reaches the next truck. */
export function useScans() {
  const page = usePage()
  const newest = latestOnly()
  const isLookingUp = ref(false)
  page.onShown(() => (isLookingUp.value = false))

  async function run(scan: Scan) {
    const [isNewest, isHere] = [newest(), page.visit()]
    const counts = () => isNewest() && isHere()
    isLookingUp.value = false

    const hear: Waiting['hear'] = async (answer) => {
      const heard = await answer
      if (!counts()) throw new Error('The truck has gone')
      return heard
    }
    const lookUp: Waiting['lookUp'] = (answer) => {
      isLookingUp.value = true
      return hear(answer).finally(() => counts() && (isLookingUp.value = false))
    }

    try {
      const next = await scan({ hear, lookUp })
      if (next) await page.router.push(next)
    } catch (failure) {
      if (counts()) tellFailure(failure)
    }
  }

  return { run, isLookingUp }
}
