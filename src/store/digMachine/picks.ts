/*
 * Manages what the driver picks for a loading: soils, car type, hopper and volume. A pick is held
 * as id, title and index in flat members whose names are built from the group, so one function can
 * set or clear any group. Changing the machine drops the option lists that no longer apply but
 * leaves their picks; those go when a new list lacks them or when Mu_del_configtype runs before an
 * order. The volume differs in that its options come with the machine's site.
 */
import type { DiggerAssignment } from '@/api/endpoints/digMachine'
import { listOf, sameId, type Id } from '@/utils/loose'

export interface LoadingOption {
  id: Id
  title: string
}

export interface HopperOption {
  /**
   * Has no title: Mu_set_hopper stores the hopper value in the title's place.
   */
  id: Id
  hopper: Id
}

/** Each option list, and the members that hold what is picked from it. */
const groups = { soil: 'mucktype', siteSoil: 'site_mucktype', car: 'cartype', party: 'hopper' } as const

type ListName = keyof typeof groups
type Group = (typeof groups)[ListName]
type Picks = Record<`${Group}_${'id' | 'title' | 'inx'}` | 'site_hopper' | 'site_hopper_inx', Id>

/**
 * Called with a group alone it gives the object that clears it. The empty index means no pick,
 * since 0 is the first option.
 */
const pick = (group: Group, id: Id = '', title: Id = '', inx: Id = '') => ({
  [`${group}_id`]: id,
  [`${group}_title`]: title,
  [`${group}_inx`]: inx,
})

const noVolume = { site_hopper: '', site_hopper_inx: '' }

/**
 * Shared, so it is only copied from with Object.assign and must not be changed.
 */
export const noPicks: Picks = Object.assign(
  {},
  ...Object.values(groups).map((group) => pick(group)),
  noVolume,
)

/** Whether the lists from which the driver chooses have been read for his machine. */
export type OptionState = 'unread' | 'reading' | 'read'

interface Form extends Picks {
  diggerInfo: Partial<DiggerAssignment>
  loadingConfigList: Record<ListName, { id: Id }[]>
  optionState: OptionState
}

interface Picked<Value> {
  value: Value
  inx: Id
}

/**
 * Undefined when the site or its config is absent, which Mu_del_configtype treats differently from
 * an empty list.
 */
const volumesOf = ({ diggerInfo }: Form) => diggerInfo.buildingproject_related?.config?.in_out?.carhopperList

/** Clears the options of the previous machine's site or boss, so that they aren't used for the new one. */
export function leaveOptionsOf(form: Form, before: Partial<DiggerAssignment>) {
  const { diggerInfo, loadingConfigList } = form
  const isOtherBoss = !sameId(before.digger_boss_id, diggerInfo.digger_boss_id)
  const isOtherSite = !sameId(before.buildingproject_related?.id, diggerInfo.buildingproject_related?.id)
  // Only the lists are emptied here; the picks stay, so that one found again in the new list
  // survives.
  if (isOtherBoss) Object.assign(loadingConfigList, { soil: [], car: [], party: [] })
  if (isOtherSite) loadingConfigList.siteSoil = []
  if (isOtherBoss || isOtherSite) form.optionState = 'unread'

  // The same volume is looked up in the new site's list: '18' at index 2 before and at 0 now keeps
  // its value and gets index 0. If it isn't there, it is cleared.
  const inx = listOf(volumesOf(form)).findIndex((volume) => sameId(volume, form.site_hopper))
  Object.assign(form, inx < 0 ? noVolume : { site_hopper_inx: inx })
}

const picking = (group: Group) =>
  function (this: Form, { value, inx }: Picked<LoadingOption>) {
    Object.assign(this, pick(group, value.id, value.title, inx))
  }

export const pickMutations = {
  Mu_set_mucktype: picking('mucktype'),
  Mu_set_site_mucktype: picking('site_mucktype'),
  Mu_set_cartype: picking('cartype'),
  Mu_set_hopper(this: Form, { value, inx }: Picked<HopperOption>) {
    Object.assign(this, pick('hopper', value.id, value.hopper, inx))
  },
  Mu_set_site_hopper(this: Form, { value, inx }: Picked<Id>) {
    this.site_hopper = value
    this.site_hopper_inx = inx
  },
  /** A pick stays only when the new list holds it. */
  Mu_set_loadingConfigList(this: Form, { type, val }: { type: ListName; val?: { id: Id }[] | null }) {
    const group = groups[type]
    const options = Array.isArray(val) ? listOf(val) : []
    // Searched by id, not by position, so a reordered list moves only the index. Anything but an
    // array counts as an empty list and clears the pick.
    const inx = options.findIndex(({ id }) => sameId(id, this[`${group}_id`]))
    this.loadingConfigList[type] = options
    Object.assign(this, inx < 0 ? pick(group) : { [`${group}_inx`]: inx })
  },

  Mu_del_LoadingInfo(this: Form) {
    Object.assign(this, noPicks)
  },
  Mu_del_SoilType(this: Form) {
    Object.assign(this, pick('mucktype'), pick('site_mucktype'))
  },
  Mu_del_hopper(this: Form) {
    Object.assign(this, pick('hopper'), noVolume)
  },
  /** Clears the picks for which there are no options. */
  Mu_del_configtype(this: Form) {
    for (const type of Object.keys(groups) as ListName[])
      if (!this.loadingConfigList[type].length) Object.assign(this, pick(groups[type]))
    const volumes = volumesOf(this)
    // A site without a volume list leaves the volume alone; only a list that is present and empty
    // clears it.
    if (Array.isArray(volumes) && !volumes.length) Object.assign(this, noVolume)
  },
}
