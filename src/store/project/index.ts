import { defineStore } from 'pinia'
import { dualRead } from '@/api/dualRead'
import { projectApi, type BuildingProject, type CustomContent, type SiteBoss } from '@/api/endpoints/project'
import type { SiteConfig, Switch } from '@/utils/config'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { sameId, type Id } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { useCommonStore } from '@/store/common'
import { passData, passThrough } from '@/store/passThrough'
import { setterOf } from '@/store/setter'
import { configSavingActions, configSavingState, keepConfig, showConfig } from './configSaving'
import { askedAt, nextMoment } from './moments'
import { printCopiesActions, restorePrintCount } from './printCopies'
import { releasePlatesActions, releasePlatesState } from './releasePlates'
import { siteAddressActions, siteAddressState } from './siteAddress'
import { siteChoicesActions, siteChoicesState } from './siteChoices'
import { emptySite, whileSelected, withLists, type SelectedSite } from './siteConfig'
import { siteCountsActions, siteCountsState } from './siteCounts'
import {
  findSites,
  findSitesForGate,
  idsOf,
  orderBossSites,
  orderSites,
  rowsOf,
  type SiteListQuery,
} from './siteLists'
import { loadLogo, siteLogoState } from './siteLogo'
import { loadRights, siteRightsState } from './siteRights'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

const selectedKey = 'Project.Selected.id'
const keptDeviant = userValue('DEVIANT')
const storedSiteId = () => parseInt(localStorage.getItem(selectedKey) ?? '')

type OwnList = 'muckPlaceList' | 'muckTypeList' | 'inMuckPlaceList' | 'managerDiggerList' | 'quickSelect'

/** The selected site and all that is loaded for it, reset together so that nothing leaks to another site. */
const emptySiteData = (id: Id) => ({
  Selected: emptySite(id),
  /** False until the site's record has come. When that holds no configuration, the defaults are the site's. */
  isConfigLoaded: false,
  /** When each of the site's lists was last loaded by its own request. */
  listsReadAt: {} as Partial<Record<OwnList, number>>,
  /** The number of copies that the site itself has set; empty when it leaves that open. */
  defaultPrintCount: '' as number | '',
  ...releasePlatesState(),
  ...siteChoicesState(),
  ...siteLogoState(),
})

const initialState = () => ({
  /** Sites of an administrator, or of a truck driver who acts for one. */
  list: [] as BuildingProject[],
  listdefault: [] as BuildingProject[],
  /** Sites of the site boss, and of the other bosses, page by page. */
  bossList: [] as BuildingProject[],
  carBossList: [] as BuildingProject[],
  listBox: [] as BuildingProject[],

  ...emptySiteData(storedSiteId() || 0),
  /** Copies chosen on the exit form; empty without a choice. */
  chosenPrintCount: '' as number | '',
  ...configSavingState(),

  /** Choices of the free field, by site. */
  projectCinfig: {} as Record<Id, CustomContent[]>,
  ...siteAddressState(),
  ...siteCountsState(),

  /** Kilometres between the phone and the site when the user went to work. Stored, like the boss of the site. */
  deviant: Number(keptDeviant.get()),
  plateConfigList: parseJson<NonNullable<SiteConfig['plateConfigList']>>(
    localStorage.getItem('PLATECONFIGLIST'),
    {},
  ),
  /** The boss of the site where the user works. Stored, so that his limits survive a restart of the app. */
  create_user: parseJson<Partial<SiteBoss>>(localStorage.getItem('CREATE_USER'), {}),
  ...siteRightsState(),
  time: {} as { startDate?: string; endDate?: string },
  /** The first day that the user may see; empty without a limit. */
  calendar_min_date: '' as Date | string,
  bindPizhong: false,
  autoFillInWeight: false,
  tabsName: 'car',
  sanCarSize: 0 as Id,
})

type State = ReturnType<typeof initialState>

const set = setterOf<State>()

const setSiteList = <Field extends OwnList>(field: Field) =>
  function (this: State, rows: SelectedSite[Field]) {
    this.Selected[field] = rows
    this.listsReadAt[field] = nextMoment()
  }

/** The lists that were loaded after the site's record was requested, and so are newer than its own. */
function newerLists({ Selected, listsReadAt }: State, site: BuildingProject) {
  const newer = Object.entries(listsReadAt).filter(([, readAt]) => readAt > askedAt(site))
  return Object.fromEntries(newer.map(([field]) => [field, Selected[field as OwnList]]))
}

/** The user goes to a site: what held for him at the one before is forgotten. */
function goTo(store: State, { id }: BuildingProject) {
  localStorage.setItem(selectedKey, String(id))
  void useCommonStore().Ac_getPendingCount({ userId: useUserStore().info.id })
  store.chosenPrintCount = ''
  Object.assign(store, siteRightsState())
  if (!sameId(id, store.Selected.id)) Object.assign(store, emptySiteData(id))
}

/** Shows what has been read of the selected site. */
function takeRecord(store: State, site: BuildingProject) {
  const kept = { ...newerLists(store, site), projectConfig: store.Selected.projectConfig }
  store.Selected = withLists({ ...store.Selected, ...site, ...kept })
  if (site.projectConfig) keepConfig(store, site.id, site.projectConfig, askedAt(site))
  store.isConfigLoaded = true
  showConfig(store)
  void loadLogo(store)
  void loadRights(store)
}

const setGateSwitch = (name: 'auto_related_captain' | 'link_digger' | 'link_digger_data') =>
  function (on: boolean, config: SiteConfig) {
    config.in_out[name] = on ? 1 : 0
  }

const askSites = passData(findSites)
const askSite = passData(projectApi.getProjectInfo)
const newestBossList = latestOnly()

export const useProjectStore = defineStore('project', {
  state: initialState,

  getters: {
    /** The rule for this site lists the plate that was checked last. */
    designatedLicensePlate: ({ releaseplateConfig, checkedPlate }) =>
      releaseplateConfig.plateList.includes(checkedPlate),
  },

  actions: {
    ...siteAddressActions,
    ...siteCountsActions,
    ...releasePlatesActions,
    ...siteChoicesActions,
    ...printCopiesActions,
    ...configSavingActions,

    SET_PROJECT_LIST(sites: BuildingProject[], { isStoredCopy = false } = {}) {
      const user = useUserStore()
      const { projectId } = user.working
      this.list = this.listdefault = orderSites(sites, projectId)
      // A cached list never ends the user's duty: it may be the list of his other role.
      const isWorkKnown = isStoredCopy || sites.some(({ id }) => sameId(id, projectId))
      if (!isWorkKnown && !user.actsAs(Role.driver)) void user.ToWork({})
    },
    SET_PROJECT_LIST_Boss(sites: BuildingProject[]) {
      this.listBox = [...this.listBox, ...sites]
      const isSiteBoss = useUserStore().actsAs(Role.siteBoss)
      this[isSiteBoss ? 'bossList' : 'carBossList'] = orderBossSites(this.listBox)
    },
    SET_PROJECT_LIST_CLEAR() {
      this.list = []
      this.bossList = []
      this.carBossList = []
      this.listBox = []
    },
    CLEAR_PROJECT_LIST_Boss() {
      this.list = []
    },
    /** For a role change. Clears the unfiltered list too, or a search would bring the sites back. */
    MU_clear_pro_list() {
      this.list = this.listdefault = []
    },
    serchList: set('list'),
    resetList() {
      this.list = this.listdefault
    },

    /** Without a site, the selected one is taken again from the list. */
    SET_SELECT_PROJECT(chosen?: BuildingProject | null) {
      if (chosen) goTo(this, chosen)
      const site = chosen || this.list.find(({ id }) => sameId(id, this.Selected.id))
      if (site) takeRecord(this, site)
      restorePrintCount(this)
    },
    MU_set_project_muckplcae: setSiteList('muckPlaceList'),
    MU_set_project_mucktype: setSiteList('muckTypeList'),
    MU_set_project_in_MuckPlace: setSiteList('inMuckPlaceList'),
    MU_set_project_diggers: setSiteList('managerDiggerList'),
    MU_set_project_quickSelect: setSiteList('quickSelect'),

    // Edits for `saveSiteConfig`, which hands them the record.
    SET_diyContentSwitch(value: Switch, config: SiteConfig) {
      config.in_out.diyContentSwitch = value
    },
    SET_carhopperList(sizes: string[], config: SiteConfig) {
      config.in_out.carhopperList = [...sizes]
    },
    SET_CheckedPrintData(columns: SiteConfig['checkedPrintData'], config: SiteConfig) {
      config.checkedPrintData = columns
    },
    MU_Set_AutoRelatedCaptain: setGateSwitch('auto_related_captain'),
    MU_Set_Link_Digger: setGateSwitch('link_digger'),
    MU_Set_Link_Digger_Data: setGateSwitch('link_digger_data'),

    MU_set_plateConfigList(config?: SiteConfig['plateConfigList']) {
      this.plateConfigList = config ?? {}
      localStorage.setItem('PLATECONFIGLIST', JSON.stringify(this.plateConfigList))
    },
    SET_PROJECT_CONFIG: set('projectCinfig'),
    MU_set_project_logo_base64: set('logoBase64'),
    MU_set_deviant(kilometres: number) {
      this.deviant = kilometres
      keptDeviant.set(String(kilometres))
    },
    MU_set_create_user(boss: Partial<SiteBoss>) {
      this.create_user = boss
      localStorage.setItem('CREATE_USER', JSON.stringify(boss))
    },
    MU_Calendar_min_date: set('calendar_min_date'),
    MU_set_showExportBtn: set('showExportBtn'),
    MU_set_showReleaseConfig: set('showReleaseConfig'),
    MU_set_modifyNeedImg: set('modifyNeedImg'),
    SET_PROJECT_ADMIN_SELECTTIME: set('time'),
    SET_bindPizhong: set('bindPizhong'),
    SET_autoFillInWeight: set('autoFillInWeight'),
    SER_TABS_NAME: set('tabsName'),
    SET_PROJECT_CARSIZE: set('sanCarSize'),

    getProjectList() {
      const user = useUserStore()
      const { id: userId, selectedRole } = user.info
      return dualRead({
        key: `project${userId}`,
        server: findSitesForGate,
        apply: (answer, from) => {
          const sites = rowsOf(answer)
          const isStoredCopy = from === 'phone'
          this.SET_PROJECT_LIST(sites, { isStoredCopy })
          if (!isStoredCopy || !this.isConfigLoaded) this.setSelectProject()
          if (!isStoredCopy) this.AC_getCountByProject(idsOf(sites)).catch(() => {})
        },
        isWanted: () => user.info.id === userId && user.info.selectedRole === selectedRole,
      })
    },
    async getProjectList_Boss(query: SiteListQuery) {
      const isNewest = newestBossList()
      const user = useUserStore()
      const { selectedRole } = user.info
      const reply = await findSites({ ...query, isCount: 0 })
      const sites = rowsOf(reply.data)
      // Ignore the reply after a role change: its first page would clear the other roles' lists too.
      if (isNewest() && user.info.selectedRole === selectedRole) {
        const isFirstPage = query.isPage === 1 && query.page === 1
        if (isFirstPage || user.actsAs(Role.siteBoss)) this.SET_PROJECT_LIST_CLEAR()
        if (reply.status === 0) this.SET_PROJECT_LIST_Boss(sites)
      }
      if (reply.status !== 0) throw reply
      this.AC_getCountByProject(idsOf(sites)).catch(() => {})
      return reply.data
    },
    async getProjectListAll(query: Omit<SiteListQuery, 'title'>) {
      return rowsOf(await askSites(query))
    },
    async searchProjectList_Boss(query: Omit<SiteListQuery, 'isPage'>) {
      return rowsOf(await askSites(query))
    },
    setSelectProject(site?: BuildingProject | null) {
      this.SET_SELECT_PROJECT(site)
    },
    async getSelectProjectId() {
      return storedSiteId()
    },
    /** After a restart of the app only the site's id is known. */
    async readSite() {
      const isSameSite = whileSelected(this)
      const site = await askSite({ projectId: this.Selected.id })
      if (isSameSite()) takeRecord(this, site)
    },

    AC_getCustomizedByPro(query: { roleId: Id; userId: Id }) {
      return dualRead({
        key: `projectConfig${query.userId}`,
        server: () => projectApi.getCustomizedByPro(query),
        apply: (contents) => this.SET_PROJECT_CONFIG(contents ?? {}),
      })
    },

    AC_applyUpdateProject: passThrough(projectApi.applyUpdateProject),
    AC_modifyBuildingProject: passThrough(projectApi.modifyBuildingProject),
    AC_send: passThrough(projectApi.send),
    AC_verify: passThrough(projectApi.verify),
    AC_getCarPlateLoading: passThrough(projectApi.getCarPlateLoading),
    getCarHopper_ac: passThrough(projectApi.getCarHopper),
    AC_addcustomized: passThrough(projectApi.addcustomized),
    AC_editcustomized: passThrough(projectApi.editcustomized),
    AC_getInSourceCount: passThrough(projectApi.getInSourceCount),
    AC_getInMuckTypeCount: passThrough(projectApi.getInMuckTypeCount),
    AC_getInCarCountList: passThrough(projectApi.getInCarCountList),
    AC_getInCarDetailsList: passThrough(projectApi.getInCarDetailsList),
    AC_calendarInOrderCount: passThrough(projectApi.calendarInOrderCount),
  },
})
