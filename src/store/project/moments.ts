import type { BuildingProject } from '@/api/endpoints/project'

// A logical clock that orders site requests and local changes, so that a stale list can't undo a change.
let moment = 0

export const nextMoment = () => ++moment

// A symbol key, so that it is left out of the JSON copy on the phone.
const asked = Symbol()
type Dated = BuildingProject & { [asked]?: number }

/** Call this before requesting sites; the function it returns stamps them with the time of the request. */
export function dateSites() {
  const now = nextMoment()
  return (sites: Dated[]) => sites.forEach((site) => (site[asked] = now))
}

/** 0 for the phone's own copy, which is older than any answer. */
export const askedAt = (site?: Dated) => site?.[asked] ?? 0
