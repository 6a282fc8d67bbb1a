import { computed, ref, shallowRef, watch } from 'vue'
import type { Company } from '@/api/common'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { SiteQuestion } from './joinApplication'
import { usePendingList } from './usePendingList'

type Id = number | string

/** A site boss chooses the sites for somebody who asked to join without naming one; `SiteChoice` shows them. */
export function useSiteChoice() {
  const showing = ref(false)
  const title = ref('')
  const ticked = ref<Id[]>([])
  const allSites = shallowRef<Company[]>([])
  let question: SiteQuestion | undefined

  const sites = usePendingList<Company>(
    () =>
      useCommonStore().Ac_getProjectByApproval({
        bossId: useUserStore().info.id,
        managerId: question?.data ?? '',
        managerRoleId: question?.userRoleId ?? '',
        title: title.value,
      }),
    '网络信号差',
  )
  // A filtered list must not lose the ticks of the sites that it leaves out.
  watch(sites.rows, (rows) => {
    if (!title.value) allSites.value = rows
  })

  return {
    showing,
    title,
    ticked,
    sites,
    /** The ticked sites. */
    chosen: computed(() => allSites.value.filter(({ id }) => ticked.value.includes(id))),
    clear() {
      showing.value = false
      ticked.value = []
    },
    answer(asked: SiteQuestion) {
      question = asked
      if (asked.del) ticked.value = []
      title.value = ''
      showing.value = asked.showSiteList
      void sites.reload({ keep: !asked.del })
    },
    search(text: string) {
      title.value = text
      void sites.reload()
    },
  }
}

export type SiteChoice = ReturnType<typeof useSiteChoice>
