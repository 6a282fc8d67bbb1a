import { computed, ref, shallowRef, watch } from 'vue'
import type { Company } from '@/api/endpoints/common'
import { useRows } from '@/composables/useRows'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { Id } from '@/utils/loose'
import type { SiteQuestion } from '../joining/joinApplication'

/** A site boss chooses the sites for somebody who asked to join without naming one; `SiteChoice` shows them. */
export function useSiteChoice() {
  const showing = ref(false)
  const title = ref('')
  const ticked = ref<Id[]>([])
  const allSites = shallowRef<Company[]>([])
  let question: SiteQuestion | undefined

  const sites = useRows<Company>(
    () =>
      useCommonStore().Ac_getProjectByApproval({
        bossId: useUserStore().info.id,
        managerId: question?.data ?? '',
        managerRoleId: question?.userRoleId ?? '',
        title: title.value,
      }),
    { wording: { lost: '网络信号差', fallback: '网络信号差' }, toast: true },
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
      void sites.reload({ keep: true })
    },
  }
}

export type SiteChoice = ReturnType<typeof useSiteChoice>
