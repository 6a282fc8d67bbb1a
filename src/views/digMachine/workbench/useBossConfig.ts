import { carBossApi } from '@/api/endpoints/carBoss'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { isOn, listOf, type Id } from '@/utils/loose'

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

  /** What the driver chooses from for a loading. */
  function loadOptions(isNewest: () => boolean) {
    const { digger_boss_id: bossId = '', buildingproject_related: site } = machines.diggerInfo
    const ofBoss = { bossId, status: 1 } as const
    async function load(type: keyof typeof machines.loadingConfigList, rows: Promise<{ id: Id }[]>) {
      const val = await rows.catch(() => null)
      if (isNewest() && Array.isArray(val)) machines.Mu_set_loadingConfigList({ type, val })
    }
    const soilTypes = async (projectId: Id) =>
      listOf((await machines.AC_mucktypeList({ projectId, status: 1 })).data)

    return Promise.all([
      load('soil', carBossApi.mucktypeList(ofBoss)),
      load('car', carBossApi.cartypeList(ofBoss)),
      load('party', carBossApi.hopperList(ofBoss)),
      site?.id && load('siteSoil', soilTypes(site.id)),
    ])
  }

  const settings = useAnswer(async (isNewest) => {
    const config = await read()
    if (!config || !isNewest()) return
    machines.Mu_set_bossConfig(config)
    if (isOn(config.fill)) await loadOptions(isNewest)
    else machines.Mu_del_LoadingInfo()
  })

  async function load() {
    // Once they are known, nobody waits for newer ones.
    if (machines.optionState === 'unread') machines.optionState = 'reading'
    await settings.reload()
    machines.optionState = 'read'
  }

  return {
    load,
    /** For the next loading: the boss may have changed a switch. */
    async merge() {
      // Perhaps he wants choices only now, or his settings could not be read before.
      if (!isOn(machines.bossConfig.fill)) return load()
      const config = await read()
      if (config) machines.Mu_set_bossConfig({ ...machines.bossConfig, ...config })
    },
  }
}

export type BossConfig = ReturnType<typeof useBossConfig>
