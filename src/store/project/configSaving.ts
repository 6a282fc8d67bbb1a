import { markRaw } from 'vue'
import { projectApi, type StoredSiteConfig } from '@/api/endpoints/project'
import { driverOut } from '@/store/asker'
import { passThrough } from '@/store/passThrough'
import type { SiteConfig } from '@/utils/config'
import { sameId, type Id } from '@/utils/loose'
import { nextMoment } from './moments'
import { devicesByMode, mergeSiteConfig, ownPrintCount, type SelectedSite } from './siteConfig'

// The server takes a site's configuration only as a whole, and several phones change it. So each save reads it
// anew, changes its own part, and sends it back.

/** Changes a configuration in place: the one that this phone shows, and then the one of the server. */
export type ConfigEdit = (config: SiteConfig) => unknown

/** Part of the site store: what is known of the sites' configurations. */
export const configSavingState = () => ({
  /** By site: the newest configuration that the server has given or taken, and its moment. */
  serverConfigs: markRaw(new Map<string, { own: unknown; moment: number }>()),
  /** Edits that are shown, but not saved yet. */
  unsavedEdits: markRaw(new Set<{ siteId: Id; edit: ConfigEdit }>()),
  /** By site: the last of its reads and saves. */
  lastConfigRequests: markRaw(new Map<string, Promise<unknown>>()),
})

type Store = ReturnType<typeof configSavingState> & {
  Selected: SelectedSite
  isConfigLoaded: boolean
  defaultPrintCount: number | ''
}

/** Keeps what the server has said, unless it has said something newer. */
export function keepConfig({ serverConfigs }: Store, siteId: Id, own: unknown, moment: number) {
  const known = serverConfigs.get(String(siteId))
  if (!known || known.moment <= moment) serverConfigs.set(String(siteId), { own, moment })
}

/** Gives the selected site its configuration, with the edits that are being saved. */
export function showConfig(store: Store) {
  const { id } = store.Selected
  const known = store.serverConfigs.get(String(id))
  const projectConfig = mergeSiteConfig(known?.own)
  for (const { siteId, edit } of store.unsavedEdits) if (sameId(siteId, id)) edit(projectConfig)
  store.Selected = { ...store.Selected, projectConfig, deviceIP: devicesByMode(projectConfig) }
  store.defaultPrintCount = ownPrintCount(known?.own)
  if (known) store.isConfigLoaded = true
}

/** Like `showConfig`, but keeps the number of copies that was chosen on this phone. */
function showChange(store: Store) {
  const { printCount } = store.Selected.projectConfig.print
  showConfig(store)
  store.Selected.projectConfig.print.printCount = printCount
}

const AC_getprojectConfig = passThrough(projectApi.getprojectConfig)
const setprojectConfig_ac = passThrough(projectApi.setprojectConfig)

async function read(store: Store, projectId: Id) {
  const moment = nextMoment()
  const { data } = await AC_getprojectConfig({ projectId })
  keepConfig(store, projectId, data, moment)
  return data
}

/** A site's reads and saves wait for each other, so that each save builds on the one before. */
function inTurn<Answer>({ lastConfigRequests }: Store, siteId: Id, request: () => Promise<Answer>) {
  const answer = Promise.resolve(lastConfigRequests.get(String(siteId))).then(request)
  lastConfigRequests.set(
    String(siteId),
    answer.catch(() => {}),
  )
  return answer
}

/** Groups that the edit leaves alone go back as they came, so that no default becomes the site's own setting. */
function editOwn(own: unknown, edit: ConfigEdit) {
  const before = mergeSiteConfig(own)
  const config = mergeSiteConfig(own)
  edit(config)
  const isEdited = ([group, value]: [string, unknown]) =>
    JSON.stringify(value) !== JSON.stringify(before[group as keyof SiteConfig])
  return { ...(own as StoredSiteConfig), ...Object.fromEntries(Object.entries(config).filter(isEdited)) }
}

export const configSavingActions = {
  AC_getprojectConfig,

  /** Reads the selected site's configuration from the server. */
  readSiteConfig(this: Store) {
    const { id } = this.Selected
    return inTurn(this, id, async () => {
      const own = await read(this, id)
      showChange(this)
      return mergeSiteConfig(own)
    })
  },

  /** The only way to change the selected site's configuration. The edit shows at once; a failure reverts it. */
  saveSiteConfig(this: Store, edit: ConfigEdit) {
    const projectId = this.Selected.id
    const whose = driverOut()
    const unsaved = { siteId: projectId, edit }
    this.unsavedEdits.add(unsaved)
    showChange(this)

    return inTurn(this, projectId, async () => {
      try {
        const config = editOwn(await read(this, projectId), edit)
        const reply = await setprojectConfig_ac({ projectId, config: JSON.stringify(config), ...whose })
        keepConfig(this, projectId, config, nextMoment())
        return reply
      } finally {
        this.unsavedEdits.delete(unsaved)
        showChange(this)
      }
    })
  },
}
