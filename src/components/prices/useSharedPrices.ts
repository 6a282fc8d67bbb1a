import { reactive } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import type { Id } from '@/utils/loose'
import { isChanged, mergePrices, pricesOf, type PriceCell, type Prices } from './mergePrices'

interface Table<Cell> {
  projectId: Id
  /** As the page shows and changes them. */
  cells: Cell[]
  /** What the server has: more than one possibility after a failed save, which may have arrived. */
  known: Prices[]
}

interface Server<Cell> {
  site: () => Id
  read: (projectId: Id) => Promise<Cell[]>
  write: (projectId: Id, cells: Cell[]) => Promise<unknown>
}

/**
 * A site's prices. The server takes them only as a whole, and several phones change them. So each save reads
 * them anew, changes only what this user has changed, and sends them back.
 */
export function useSharedPrices<Cell extends PriceCell>({ site, read, write }: Server<Cell>) {
  let saving: Promise<unknown> = Promise.resolve()

  const table = useAnswer(async () => {
    const projectId = site()
    // Prices read during a save may still be the old ones.
    await saving.catch(() => {})
    const cells = await read(projectId)
    return { data: reactive({ projectId, cells, known: [pricesOf(cells)] }) as Table<Cell> }
  })

  /** Throws while the prices aren't there, and takes over what is being typed. */
  function check() {
    if (table.state.value !== 'ready') throw { errmsg: '价格尚未加载，请稍后再试' }
    // On an iPhone, tapping a button doesn't blur the field.
    if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
  }

  async function saveChanges(shown: Table<Cell>) {
    const { projectId, known } = shown
    const mine = shown.cells.map((cell) => ({ ...cell }))
    if (!isChanged(mine, known)) return false
    const merged = mergePrices(await read(projectId), mine, known)
    known.push(pricesOf(mine))
    await write(projectId, merged)
    // What was typed meanwhile stays, for the next save.
    shown.cells = mergePrices(merged, shown.cells, [pricesOf(mine)])
    shown.known = [pricesOf(merged)]
    return true
  }

  return {
    table,
    check,
    /** False when the user has changed nothing. */
    async save() {
      check()
      const shown = table.data.value!
      const outcome = saving.catch(() => {}).then(() => saveChanges(shown))
      saving = outcome
      return outcome
    },
  }
}
