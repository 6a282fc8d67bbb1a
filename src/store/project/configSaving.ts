import { markRaw } from 'vue'
import { projectApi, type BuildingProject, type StoredSiteConfig } from '@/api/endpoints/project'
import { passThrough } from '@/store/passThrough'
import type { SiteConfig } from '@/utils/config'
import { sameId, type Id } from '@/utils/loose'
import { askedAt, nextMoment, thisMoment } from './moments'
import { devicesByMode, mergeSiteConfig, ownPrintCount, type SelectedSite } from './siteConfig'

/** Changes a configuration in place. It must be idempotent: it is reapplied to records that may lack it. */
export type ConfigEdit = (config: SiteConfig) => unknown

interface Change {
  siteId: Id
  edit: ConfigEdit
  /** The moment when the server accepted it; Infinity until then. */
  savedAt: number
}

/** A site's configuration as it was received. */
interface Source {
  own: unknown
  askedAt: number
  /** It came from the server, not from the phone's cache, so a save may be built on it. */
  isFresh: boolean
}

export const sourceOf = (site: BuildingProject | undefined, isFromServer: boolean): Source =>
  markRaw({
    own: site?.projectConfig,
    askedAt: askedAt(site),
    isFresh: isFromServer && site?.projectConfig !== undefined,
  })

/** Part of the site store: the configuration changes made on this phone. */
export const configSavingState = () => ({
  configChanges: markRaw(new Set<Change>()),
  /** By site: the promise of its last save. */
  configSaves: {} as Record<Id, Promise<unknown> | undefined>,
})

type Store = ReturnType<typeof configSavingState> & {
  Selected: SelectedSite
  configSource: Source
  isConfigLoaded: boolean
  defaultPrintCount: number | ''
}

/** The source with the defaults, and with the changes that were saved after it was requested. */
function changed(siteId: Id, source: Source, changes: Iterable<Change>) {
  const config = mergeSiteConfig(source.own)
  for (const change of changes) {
    if (sameId(change.siteId, siteId) && change.savedAt > source.askedAt) change.edit(config)
  }
  return config
}

/** Gives the selected site its configuration. */
export function showConfig(store: Store, source: Source) {
  const projectConfig = changed(store.Selected.id, source, store.configChanges)
  store.Selected = { ...store.Selected, projectConfig, deviceIP: devicesByMode(projectConfig) }
  store.configSource = source
  store.defaultPrintCount = ownPrintCount(source.own)
}

/** Like `showConfig` for a site that stays selected: it keeps the number of copies chosen on this phone. */
function showConfigAgain(store: Store, source = store.configSource) {
  const { printCount } = store.Selected.projectConfig.print
  showConfig(store, source)
  store.Selected.projectConfig.print.printCount = printCount
}

const AC_getprojectConfig = passThrough(projectApi.getprojectConfig)
const setprojectConfig_ac = passThrough(projectApi.setprojectConfig)

async function freshSource(store: Store, projectId: Id) {
  const isSelected = () => sameId(store.Selected.id, projectId)
  if (isSelected() && store.configSource.isFresh) return store.configSource
  const now = thisMoment()
  const { data } = await AC_getprojectConfig({ projectId })
  const source = markRaw({ own: data, askedAt: now, isFresh: true })
  if (isSelected()) {
    showConfigAgain(store, source)
    store.isConfigLoaded = true
  }
  return source
}

/** A site's saves are queued: overlapping requests with whole records could arrive out of order. */
function inTurn(store: Store, change: Change, record: () => Promise<object> | object) {
  const { siteId: projectId } = change
  async function save() {
    const reply = await setprojectConfig_ac({ projectId, config: JSON.stringify(await record()) })
    change.savedAt = nextMoment()
    return reply
  }
  const saving = Promise.resolve(store.configSaves[projectId]).then(save)
  store.configSaves[projectId] = saving.catch(() => {})
  return saving
}

export const configSavingActions = {
  AC_getprojectConfig,

  /** Reads the selected site's configuration, unless it has come from the server already. */
  async loadSiteConfig(this: Store) {
    await freshSource(this, this.Selected.id)
    return this.Selected.projectConfig
  },

  /** Applies an edit to the selected site's configuration at once, and saves it. A failure reverts it. */
  saveSiteConfig(this: Store, edit: ConfigEdit) {
    const change = { siteId: this.Selected.id, edit, savedAt: Infinity }
    this.configChanges.add(change)
    edit(this.Selected.projectConfig)
    return inTurn(this, change, async () => {
      const source = await freshSource(this, change.siteId)
      const due = [...this.configChanges].filter((one) => one === change || one.savedAt < Infinity)
      return changed(change.siteId, source, due)
    }).catch((failure) => {
      this.configChanges.delete(change)
      showConfigAgain(this)
      throw failure
    })
  },

  /** The selected site's configuration without defaults, after the pending saves have finished. */
  async readStoredConfig(this: Store): Promise<StoredSiteConfig> {
    const projectId = this.Selected.id
    await this.configSaves[projectId]
    const { data } = await AC_getprojectConfig({ projectId })
    return { ...data }
  },

  /** Saves a record from `readStoredConfig` with an edit. The gate gets the edit once it is saved. */
  async saveStoredConfig(this: Store, stored: StoredSiteConfig, edit: (config: StoredSiteConfig) => unknown) {
    const change = { siteId: this.Selected.id, edit, savedAt: Infinity }
    const record = { ...stored }
    edit(record)
    await inTurn(this, change, () => record)
    this.configChanges.add(change)
    showConfigAgain(this)
  },
}
