import type { BuildingProject } from '@/api/endpoints/project'

// A list of sites can't know what this phone changed after asking for it. Counted moments tell which came first.
let moment = 0

export const thisMoment = () => moment
export const nextMoment = () => ++moment

// A symbol, so that the phone's copy of a list goes without it.
const asked = Symbol()
type Dated = BuildingProject & { [asked]?: number }

/** Call it before asking for sites, and its result with the answer. */
export function dateSites() {
  const now = moment
  return (sites: Dated[]) => sites.forEach((site) => (site[asked] = now))
}

export const askedAt = (site?: Dated) => site?.[asked] ?? 0
