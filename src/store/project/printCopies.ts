import { readPhoneCopy } from '@/api/dualRead'
import { jsbridge } from '@/api/jsbridge'
import type { Id } from '@/utils/loose'
import { copyCount, type SelectedSite } from './siteConfig'

/** Part of the site store: how many copies of a ticket are printed. */
interface Copies {
  Selected: Pick<SelectedSite, 'id' | 'projectConfig'>
  defaultPrintCount: number | ''
  chosenPrintCount: number | ''
}

const keyOf = ({ Selected }: Copies) => `print_num_data_${Selected.id}`

function setPrintCount({ Selected }: Copies, printCount: Id) {
  Selected.projectConfig.print = { ...Selected.projectConfig.print, printCount }
}

/** In order of priority: the user's current choice, the phone's store, localStorage, the site's setting. */
export function restorePrintCount(state: Copies) {
  if (state.chosenPrintCount !== '') return setPrintCount(state, state.chosenPrintCount)
  const key = keyOf(state)
  const print = () => state.Selected.projectConfig.print
  const take = (stored: Id | null) => setPrintCount(state, copyCount(stored, print().printCount))
  take(localStorage.getItem(key))
  void readPhoneCopy(key, print, take)
}

export const printCopiesActions = {
  /** Sets the number of copies until a site is selected again. */
  MU_set_print_num(this: Copies, value: Id) {
    this.chosenPrintCount = copyCount(value, '')
    setPrintCount(this, this.chosenPrintCount)
  },
  /** Stores the default number of copies on this phone; a negative number means the site's setting. */
  MU_set_print_num_default(this: Copies, value: Id) {
    this.chosenPrintCount = ''
    const printCount = copyCount(value, this.defaultPrintCount)
    setPrintCount(this, printCount)
    const stored = { key: keyOf(this), value: String(printCount) }
    localStorage.setItem(stored.key, stored.value)
    jsbridge.saveData(stored)
  },
}
