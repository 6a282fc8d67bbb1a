/*
 * Holds the fleets and custom contents of the selected site, and loads them from server and phone,
 * or from the phone alone. `readers` makes both actions for a list from one description, and their
 * data ends in the same setter that is also offered as an action. All of them expect the store as
 * `this`.
 */
import { dualRead, readPhoneCopy } from '@/api/dualRead'
import { projectApi, type CustomContent, type Fleet, type FleetLists } from '@/api/endpoints/project'
import type { ApiReply } from '@/api/request'
import { is } from '@/utils/loose'
import { whileSelected, type SelectedSite } from './siteConfig'

/** Part of the site store: what the exit form offers at the selected site, also without a network. */
export const siteChoicesState = () => ({
  motorcadeList: [] as Fleet[],
  customList: [] as CustomContent[],
})

type Choices = ReturnType<typeof siteChoicesState> & { Selected: Pick<SelectedSite, 'id' | 'projectConfig'> }

function setFleets(this: Choices, lists: FleetLists | null) {
  // With `add_motorcade` at 1 the site offers `car_company`, otherwise `car_group`. The
  // configuration must therefore be in place before the fleets arrive. Null or a missing list
  // empties the offer.
  const ownFleetsOnly = is(this.Selected.projectConfig.in_out.add_motorcade, 1)
  const offered = ownFleetsOnly ? lists?.car_company : lists?.car_group
  this.motorcadeList = (offered ?? []).map((fleet) => ({ ...fleet }))
}

function setContents(this: Choices, contents: CustomContent[] | null) {
  this.customList = contents ?? []
}

interface SiteList<Query, Data> {
  name: keyof ReturnType<typeof siteChoicesState>
  /** The key in the phone's store, without the site's id. */
  key: string
  ask: (query: Query) => Promise<ApiReply<Data>>
  take: (this: Choices, data: Data) => void
}

/** Reads a list from the server and the phone, or from the phone alone. */
function readers<Query, Data>({ name, key, ask, take }: SiteList<Query, Data>) {
  // Worked out when a read begins, so a reply that arrives after a change of site is still filed
  // under the site that asked.
  const keyOf = ({ Selected }: Choices) => `${key}_${Selected.id}`
  return {
    read(this: Choices, query: Query) {
      return dualRead({
        key: keyOf(this),
        server: () => ask(query),
        apply: (data) => take.call(this, data),
        isWanted: whileSelected(this),
      })
    },
    readStored(this: Choices) {
      return readPhoneCopy<Data>(
        keyOf(this),
        () => this[name],
        (data) => take.call(this, data),
      )
    },
  }
}

const fleets = readers({
  name: 'motorcadeList',
  key: 'motorcadeList',
  ask: projectApi.getCarTeamList,
  take: setFleets,
})
const contents = readers({
  name: 'customList',
  key: 'customizedList',
  ask: projectApi.getcustomizedList,
  take: setContents,
})

export const siteChoicesActions = {
  MU_set_motorcadeList: setFleets,
  AC_getCarTeamList: fleets.read,
  AC_getCarTeamListLast: fleets.readStored,
  SET_CUSTOM_LIST: setContents,
  AC_getcustomizedList: contents.read,
  AC_getcustomizedListLast: contents.readStored,
}
