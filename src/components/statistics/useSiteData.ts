import { computed, ref, shallowRef, watch } from 'vue'
import { today } from '@/components/calendar/ranges'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { is } from '@/utils/loose'
import { dayText } from '@/utils/time'
import { tabNames, tabSettings, type SiteDataVariant, type TabName } from './siteData'
import { useSiteFigures, type Question } from './useSiteFigures'

interface Part {
  reload(how: { keep: boolean }): Promise<boolean>
}

/** The figures of the selected site, tab by tab. Each is asked for when its tab is opened. */
export function useSiteData(variant: SiteDataVariant) {
  const common = useCommonStore()
  const project = useProjectStore()
  const user = useUserStore()

  const range = shallowRef(today())
  /** What the user has typed into the search. */
  const plate = ref('')
  watch(
    () => String(project.Selected.id),
    () => (plate.value = ''),
  )

  const question = (): Question => ({
    query: {
      projectId: project.Selected.id,
      roleId: user.info.selectedRole,
      workType: common.workType.id,
      startDate: dayText(range.value[0]),
      endDate: dayText(range.value[1]),
    },
    plate: plate.value,
  })
  /** Whose figures are shown. */
  const asked = shallowRef(question())

  const figures = useSiteFigures(variant, asked)
  const { hours, fleets } = figures
  const parts: Record<TabName, Part[]> = {
    car: [figures.cars],
    place: [hours, figures.places],
    zd: [hours, figures.ownPlaces],
    carNum: [figures.plates],
    cards: [figures.cards],
    carTeam: [fleets],
    motorcade: [fleets],
    muckType: [figures.muckTypes],
    order_NA: [figures.held],
    digmachine: [figures.diggers],
    digmachine_I: [figures.diggerDays],
  }
  function isOffered(name: TabName) {
    const setting = tabSettings[name]
    return !setting || is(project.Selected.projectConfig.in_out[setting], 1)
  }
  const tabs = computed(() => variant.tabs.filter(isOffered).map((name) => ({ name, title: tabNames[name] })))

  /** The parts that were asked this question: their old figures stay while they reload. */
  const answered = new Set<Part>()
  const isOutdated = () => JSON.stringify(question()) !== JSON.stringify(asked.value)

  /** Resolves with false when one of the tab's requests has failed. */
  async function load(tab: TabName) {
    if (isOutdated()) answered.clear()
    asked.value = question()
    const mayKeep = variant.keptTabs?.includes(tab) ?? true
    const outcomes = parts[tab].map((part) => {
      const keep = mayKeep && answered.has(part)
      answered.add(part)
      return part.reload({ keep })
    })
    return (await Promise.all(outcomes)).every(Boolean)
  }

  return {
    ...figures,
    query: computed(() => asked.value.query),
    range,
    plate,
    tabs,
    load,
    /** Whether the site, the shift or the searched plate has changed since the figures were requested. */
    isOutdated: () => answered.size > 0 && isOutdated(),
    /** Makes the next load start with empty tabs. */
    forget: () => answered.clear(),
  }
}
