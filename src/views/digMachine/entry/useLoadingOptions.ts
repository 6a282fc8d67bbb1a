/*
 * Turns the boss's settings and the current site into rows of options for a loading. Each row
 * reads its pick from the store and writes a new one back there, so nothing is kept here. The rows
 * are computed and follow the settings, the site and the option lists, while picks that the rules
 * exclude are removed separately, through `onShown` or by the caller.
 */
import { computed } from 'vue'
import { onShown } from '@/composables/onShown'
import { useDigMachineStore, type LoadingOption } from '@/store/digMachine'
import { listOf, type Id } from '@/utils/loose'
import { loadingRules } from '../loadingRules'

interface OptionRow {
  title: string
  choices: LoadingOption[]
  /**
   * The id of the pick, whereas `choose` takes a position in `choices`. A volume serves as its own
   * id.
   */
  chosen: Id
  choose: (inx: number) => void
}

/** What the boss has the driver choose for a loading. The picks stay for the next truck. */
export function useLoadingOptions() {
  const machines = useDigMachineStore()
  const site = computed(() => machines.diggerInfo.buildingproject_related)
  const rules = computed(() => loadingRules(machines.bossConfig, site.value?.id))

  const rows = computed(() => {
    const { fill, isEffective, soilType, squares } = rules.value
    if (!fill || !isEffective) return []
    // Without a network these are the site's soil types as they were last read.
    const { siteSoil, car } = machines.loadingConfigList
    const volumes = listOf(site.value?.config?.in_out?.carhopperList)
    const all: OptionRow[] = [
      {
        title: '土类型',
        choices: soilType ? siteSoil : [],
        chosen: machines.site_mucktype_id,
        choose: (inx) => machines.Mu_set_site_mucktype({ value: siteSoil[inx], inx }),
      },
      {
        title: '车型',
        choices: car,
        chosen: machines.cartype_id,
        choose: (inx) => machines.Mu_set_cartype({ value: car[inx], inx }),
      },
      {
        title: '方数',
        choices: squares ? volumes.map((id) => ({ id, title: `${id}方` })) : [],
        chosen: machines.site_hopper,
        choose: (inx) => machines.Mu_set_site_hopper({ value: volumes[inx], inx }),
      },
    ]
    // A switched-off soil type or volume has an empty list, so its row disappears here, as does a
    // row whose list has not been read.
    return all.filter(({ choices }) => choices.length)
  })

  // Hiding a row leaves its pick in the store, so a soil type or volume chosen under earlier rules
  // would otherwise stay chosen unseen.
  function dropHiddenPicks() {
    const { soilType, squares, isEffective } = rules.value
    if (!soilType) machines.Mu_del_SoilType()
    if (!squares) machines.Mu_del_hopper()
    if (!isEffective) machines.Mu_del_LoadingInfo()
  }

  onShown(dropHiddenPicks)

  return { rows, dropHiddenPicks }
}
