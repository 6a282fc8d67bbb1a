import { carBossApi } from '@/api/endpoints/carBoss'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { latestOnly } from '@/utils/latestOnly'
import { isOn } from '@/utils/loose'

const optionLists = [
  ['soil', carBossApi.mucktypeList],
  ['car', carBossApi.cartypeList],
  ['party', carBossApi.hopperList],
] as const

/** The boss's settings for the driver. If a request fails, the previous values stay. */
export function useBossConfig() {
  const machines = useDigMachineStore()
  const newest = latestOnly()

  async function read() {
    const who = asker()
    const reply = await useDiggerBossStore()
      .AC_diggergetConfig(who)
      .catch(() => null)
    if (!reply || who.userId !== asker().userId) return
    return { ...reply.data, onSiteTransport: isOn(reply.data?.onSiteTransport) }
  }

  function loadOptions(isNewest: () => boolean) {
    for (const [type, ask] of optionLists)
      ask({ bossId: machines.diggerInfo.digger_boss_id ?? '', status: 1 }).then(
        (val) => isNewest() && Array.isArray(val) && machines.Mu_set_loadingConfigList({ type, val }),
        () => {},
      )
  }

  return {
    read,
    async load() {
      const isNewest = newest()
      const config = await read()
      if (!config || !isNewest()) return
      machines.Mu_set_bossConfig(config)
      if (isOn(config.fill)) loadOptions(isNewest)
      else machines.Mu_del_LoadingInfo()
    },
    async merge() {
      const config = await read()
      if (config) machines.Mu_set_bossConfig({ ...machines.bossConfig, ...config })
    },
  }
}

export type BossConfig = ReturnType<typeof useBossConfig>
