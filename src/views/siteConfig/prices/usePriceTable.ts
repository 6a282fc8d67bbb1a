import { showToast } from 'vant'
import { reactive } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { useSending } from '@/composables/useSending'
import { useMuckplaceStore } from '@/store/muckplace'
import { useProjectStore } from '@/store/project'
import { serverWordsOr } from '@/utils/failure'
import { sameId, type Id } from '@/utils/loose'
import { checkLoaded, endTyping, refreshGatePrices } from '@/components/prices/savingPrices'
import { isChanged, linesOf, readPrice, shortest, type PriceCell } from './priceTable'
import { byVolume, type Unit } from './units'

/** The prices of one unit: loaded, changed and saved as a whole. */
export function usePriceTable(unit: Unit) {
  const project = useProjectStore()
  const muckplace = useMuckplaceStore()
  const { sending, send } = useSending(serverWordsOr('网络信号差'))

  let projectId: Id = 0
  /** An emptied price is saved, also where it was 0. */
  let isEmpty = false
  let saving: Promise<unknown> | undefined

  const lines = useAnswer(async () => {
    // Wait for a running save: prices read during it may be stale, and the next save would restore them.
    await saving?.catch(() => {})
    const { data } = await muckplace.GetPriceListAction({ projectId, type: unit.code })
    isEmpty = false
    return { data: reactive(linesOf(data, unit === byVolume)) }
  })

  function load() {
    const keep = sameId(projectId, project.Selected.id)
    projectId = project.Selected.id
    void lines.reload({ keep })
  }

  function setPrice(cell: PriceCell, text: string) {
    isEmpty = !text
    if (text === shortest(cell.price)) return
    const price = readPrice(text)
    if (!price) showToast('输入的价格范围为0到99999.99')
    cell.price = price ?? '0'
  }

  async function save() {
    checkLoaded(lines)
    endTyping()
    const cells = (lines.data.value ?? []).flatMap((line) => line.cells)
    if (!isEmpty && !cells.some(isChanged)) return showToast('无修改项')
    const arr = cells.map(({ saved, price }) => ({ ...saved, price }))
    saving = muckplace.setPriceListAction({ projectId, type: unit.code, arr })
    await saving
    cells.forEach((cell, i) => (cell.saved = arr[i]))
    isEmpty = false
    showToast('保存成功')
    refreshGatePrices()
  }

  return { unit, lines, sending, load, setPrice, save: () => send(save) }
}
