import { computed, ref, watch, type Ref } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import type { Id } from '@/utils/loose'

/** For `AnswerFrame`: the sites that a home keeps in its store. A page that is opened without it lists them. */
export function useListedSites<Site>(known: () => Site[], list: () => Promise<unknown>) {
  const answer = useAnswer(async () => {
    if (!known().length) await list()
  })
  return { ...answer, data: computed(known) }
}

/**
 * The site whose figures of some days are shown: the first, until the user chooses another. `load` is called
 * for each other site and each new choice of days, but not while the page is hidden.
 */
export function useShownSite<Site extends { id: Id }>(
  sites: () => Site[],
  days: Ref<Date[]>,
  load: (site: Site) => void,
) {
  const { isAway } = usePage()
  const chosenId = ref<Id>()
  const site = computed(() => sites().find(({ id }) => id === chosenId.value) ?? sites()[0])
  // A getter, because a shallow ref would also count when only the list has been read again.
  watch([() => site.value?.id, () => days.value], () => {
    if (site.value && !isAway()) load(site.value)
  })
  return { site, choose: (chosen?: Site) => void (chosenId.value = chosen?.id) }
}
