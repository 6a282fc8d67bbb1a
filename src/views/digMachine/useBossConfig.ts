import { carBossApi } from '@/api/endpoints/carBoss'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { latestOnly } from '@/utils/latestOnly'
import { isOn, listOf, type Id } from '@/utils/loose'

/** Shared by the pages: each may read the options for the same loading. */
const newest = latestOnly()

/** The boss's settings for the driver. If a request fails, the previous values stay. */
export function useBossConfig() {
  const machines = useDigMachineStore()

  async function read() {
    const who = asker()
    const reply = await useDiggerBossStore()
      .AC_diggergetConfig(who)
      .catch(() => null)
    if (!reply || who.userId !== asker().userId) return
    return { ...reply.data, onSiteTransport: isOn(reply.data?.onSiteTransport) }
  }

  /** What the driver chooses from for a loading. False when a list got lost. */
  async function loadOptions(isNewest: () => boolean) {
    const { digger_boss_id: bossId = '', buildingproject_related: site } = machines.diggerInfo
    const ofBoss = { bossId, status: 1 } as const
    async function load(type: keyof typeof machines.loadingConfigList, rows: Promise<{ id: Id }[]>) {
      const val = await rows.catch(() => null)
      if (!Array.isArray(val)) return false
      if (isNewest()) machines.Mu_set_loadingConfigList({ type, val })
      return true
    }
    const soilTypes = async (projectId: Id) =>
      listOf((await machines.AC_mucktypeList({ projectId, status: 1 })).data)

    const lists = await Promise.all([
      load('soil', carBossApi.mucktypeList(ofBoss)),
      load('car', carBossApi.cartypeList(ofBoss)),
      load('party', carBossApi.hopperList(ofBoss)),
      !site?.id || load('siteSoil', soilTypes(site.id)),
    ])
    return lists.every(Boolean)
  }

  async function loadAll(isNewest: () => boolean) {
    const config = await read()
    if (!config || !isNewest()) return false
    machines.Mu_set_bossConfig(config)
    if (isOn(config.fill)) return loadOptions(isNewest)
    machines.Mu_del_LoadingInfo()
    return true
  }

  async function load() {
    const isLatest = newest()
    if (machines.optionState === 'unread') machines.optionState = 'reading'
    // Once the machine stands on another site, its options are unread again.
    const isNewest = () => isLatest() && machines.optionState !== 'unread'
    const isComplete = await loadAll(isNewest)
    if (!isNewest()) return
    if (isComplete) machines.optionState = 'read'
    else if (machines.optionState === 'reading') machines.optionState = 'unread'
  }

  return {
    load,
    /** After a start on the form, or when a list got lost. */
    loadUnread: () => void (machines.optionState === 'unread' && load()),
    /** For the next loading: the boss may have changed a switch. */
    async merge() {
      // On a weak signal a new request would only take longer.
      if (machines.optionState === 'reading') return
      // Perhaps he wants choices only now, or his settings could not be read before.
      if (!isOn(machines.bossConfig.fill)) return load()
      const config = await read()
      if (config) machines.Mu_set_bossConfig({ ...machines.bossConfig, ...config })
    },
  }
}

export type BossConfig = ReturnType<typeof useBossConfig>
