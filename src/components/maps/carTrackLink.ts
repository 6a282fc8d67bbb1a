import type { Router } from 'vue-router'

/** Opens the track page for the site with this title, or for all sites. */
export const toCarTrack = (router: Router, title = '') =>
  void router.push({ path: '/carBoss/carTrack', query: { title } })
