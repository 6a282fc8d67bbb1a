/*
 * Lists visits to site settings.
 */
import type { Visits } from '../plan'

/**
 * The stored key `isDIYConfingOption_103` carries the number of its `site`, so change both
 * together.
 */
export default {
  diyContent: [{}, { site: 104 }],
  outConfigOption: [
    {},
    { site: 103, stored: { isDIYConfingOption_103: 1 }, via: ['/siteAdmin/scan', '配置', '自动放行'] },
  ],
  siteBossLimitModify: [{ query: { type: 1, switchType: 5 } }, { query: { type: 2 } }],
} satisfies Visits
