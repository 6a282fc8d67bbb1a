import { showToast } from 'vant'
import { onDeactivated } from 'vue'
import type { BuildingProject } from '@/api/endpoints/project'
import { useGrowingList } from '@/composables/useGrowingList'
import { useProjectStore } from '@/store/project'
import { listOf, toNumber } from '@/utils/loose'

/** The sites that the fleet hauls for, page by page: all, or those that a search has found. */
export function useFleetSites() {
  const project = useProjectStore()
  let page = 1
  let title = ''

  const sites = useGrowingList<BuildingProject>({
    restart: () => (page = 1),
    async load(rows, isNewest) {
      const isCache = title ? 0 : undefined
      const found = await project.getProjectList_Boss({ isCount: 1, isPage: 1, page, title, isCache })
      if (!isNewest()) return
      rows.value = project.carBossList
      if (!found || Array.isArray(found)) return true
      page = toNumber(found.current_page, page) + 1
      return !listOf(found.data).length || toNumber(found.to, Infinity) >= toNumber(found.total, Infinity)
    },
  })

  // Ends the search, because the search box is empty when the page is shown again.
  onDeactivated(() => (title = ''))

  async function search(text = '') {
    title = text
    if (!(await sites.reload({ keep: true }))) showToast(sites.failure.value)
  }

  /** Clearing the text ends the search; otherwise a refresh would never bring the other sites back. */
  function followBox(text: string) {
    if (title && !text) void search()
  }

  return { sites, search, followBox }
}
