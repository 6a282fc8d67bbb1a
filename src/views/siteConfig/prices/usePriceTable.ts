/*
 * Feeds the price table of one unit: useSharedPrices reads and writes it for the selected site
 * through the muckplace store, and the lines on show are computed from its cells. An edit only
 * changes a cell in memory, found by its key; save then sends the cells and tells how it went.
 */
import { showToast } from 'vant'
import { computed } from 'vue'
import { useSharedPrices } from '@/components/prices/useSharedPrices'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useMuckplaceStore } from '@/store/muckplace'
import { useProjectStore } from '@/store/project'
import { serverWordsOr } from '@/utils/failure'
import { sameId } from '@/utils/loose'
import { cellsOf, linesOf, readPrice, shortest, type UnitPrice } from './priceTable'
import { tellSaved } from './tellSaved'
import { byVolume, type Unit } from './units'

/** The prices of one unit: loaded, changed and saved as a whole. */
export function usePriceTable(unit: Unit) {
  const page = usePage()
  const project = useProjectStore()
  const muckplace = useMuckplaceStore()
  const { sending, send } = useSending({ wording: serverWordsOr('网络信号差') })

  const { table, save } = useSharedPrices({
    site: () => project.Selected.id,
    async read(projectId) {
      const { data } = await muckplace.GetPriceListAction({ projectId, type: unit.code })
      return cellsOf(data, unit === byVolume)
    },
    write(projectId, cells) {
      // An untouched cell goes back as its saved record; a changed one keeps the record's other
      // fields, and an emptied price is sent as 0.
      const arr = cells.map(({ saved, price }) =>
        price === shortest(saved.price) ? saved : { ...saved, price: price || '0' },
      )
      return muckplace.setPriceListAction({ projectId, type: unit.code, arr })
    },
  })

  function setPrice({ key }: UnitPrice, text: string) {
    const cell = table.data.value?.cells.find((one) => one.key === key)
    if (!cell) return
    // An emptied price stays empty until it is saved as 0, so that it counts as a change where it was 0.
    const price = text && readPrice(text)
    if (price === undefined) showToast('输入的价格范围为0到99999.99')
    cell.price = price ?? '0'
  }

  async function confirm() {
    // Taken before the wait, since the user may leave meanwhile; after that a failure has to name
    // the prices it is about.
    const isHere = page.visit()
    try {
      tellSaved(await save(), '无修改项')
    } catch (failure) {
      throw isHere() ? failure : { errmsg: '价格保存失败' }
    }
  }

  return {
    unit,
    lines: { ...table, data: computed(() => table.data.value && linesOf(table.data.value.cells)) },
    sending,
    // Prices on show are kept during a reload only if they belong to the site selected now.
    load: () => void table.reload({ keep: sameId(table.data.value?.projectId, project.Selected.id) }),
    setPrice,
    save: () => send(confirm),
  }
}
