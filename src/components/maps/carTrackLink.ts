import type { Router } from 'vue-router'

/** localStorage keys that tell the track page how it was left and opened; "1" means yes. */
export const trackPageKeys = { isOpenedAnew: 'id', hasGroup: 'currentNum' }

/** Opens the track page with all groups: of the site with this title, or of all sites. */
export function toCarTrack(router: Router, title = '') {
  localStorage.setItem(trackPageKeys.isOpenedAnew, '1')
  localStorage.setItem(trackPageKeys.hasGroup, '0')
  void router.push({ path: '/carBoss/carTrack', query: { title } })
}
