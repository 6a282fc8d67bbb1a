import { diggerBossApi, type DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import type { Asker } from '@/api/endpoints/digMachine'
import { keptDiggerConfig, storedDiggerConfig } from '@/store/diggerConfig'
import { passThrough } from '@/store/passThrough'
import { useUserStore } from '@/store/user'
import { isRole, Role } from '@/utils/roles'

/** The keys to change, or how to get them from the record as it stands when the save's turn comes. */
export type ConfigPatch = DiggerBossConfig | ((config: DiggerBossConfig) => DiggerBossConfig)

export const configState = () => ({
  /** The excavator boss's rules for his drivers and administrators. */
  config: storedDiggerConfig(),
  /** Whom `config` was loaded for, and when; empty for the phone's own copy. */
  configSource: { owner: '', moment: 0 },
  /** The promise of the last save. */
  configSaves: Promise.resolve() as Promise<unknown>,
})

type Store = ReturnType<typeof configState>

const AC_diggergetConfig = passThrough(diggerBossApi.diggergetConfig)
const AC_diggersetConfig_api = passThrough(diggerBossApi.diggersetConfig)

let clock = 0

const ownerOf = ({ userId, roleId }: Asker) => [useUserStore().info.id, userId, roleId].join()

/** Start-up also loads every user's config as a driver: that must not replace a boss's or administrator's. */
const isAside = ({ roleId }: Asker) =>
  isRole(roleId, Role.diggerDriver) && useUserStore().actsAs(Role.diggerBoss, Role.diggerAdmin)

function SET_config(this: Store, config: DiggerBossConfig) {
  keptDiggerConfig.set(JSON.stringify(config))
  window.effectiveTime = config.effectiveTime || false
  this.config = config
}

/** Stores a config, unless a newer one has arrived or the user has changed since it was requested. */
function keep(store: Store, asker: Asker, config: DiggerBossConfig, source: Store['configSource']) {
  if (source.moment < store.configSource.moment || source.owner !== ownerOf(asker) || isAside(asker)) return
  SET_config.call(store, config)
  store.configSource = source
}

async function fetchConfig(store: Store, asker: Asker) {
  const source = { owner: ownerOf(asker), moment: ++clock }
  const { data } = await AC_diggergetConfig({ ...asker })
  const config = { ...data }
  keep(store, asker, config, source)
  return config
}

/** Whether `config` came from the server for this user and role. */
function holdsConfigOf(this: Store, asker: Asker) {
  return this.configSource.owner === ownerOf(asker)
}

/** Loads `config`, after the pending saves have finished. */
function loadConfig(this: Store, asker: Asker) {
  return this.configSaves.then(() => fetchConfig(this, asker))
}

/** The server takes only whole records, and several people change them. So each save reads the record anew. */
function saveConfig(this: Store, patch: ConfigPatch, asker: Asker) {
  const owner = ownerOf(asker)
  const saving = this.configSaves.then(async () => {
    const base = await fetchConfig(this, asker)
    const config = { ...base, ...(typeof patch === 'function' ? patch(base) : patch) }
    const { data } = await AC_diggersetConfig_api({ config, ...asker })
    // The reply may lack the record.
    keep(this, asker, Object.keys(data ?? {}).length ? { ...data } : config, { owner, moment: ++clock })
  })
  this.configSaves = saving.catch(() => {})
  return saving
}

export const configActions = {
  SET_config,
  AC_diggergetConfig,
  AC_diggersetConfig_api,
  holdsConfigOf,
  loadConfig,
  saveConfig,
  async AC_Digger_config(this: Store, asker: Asker) {
    await loadConfig.call(this, asker).catch(() => {})
  },
}
