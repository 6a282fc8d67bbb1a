import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { isOn, listOf, type Id } from '@/utils/loose'

/** What the boss has his drivers fill in on a site. */
export const loadingRules = ({ fill, soilType, squares, projectIds }: DiggerBossConfig, siteId?: Id) => ({
  fill: isOn(fill),
  soilType: isOn(soilType ?? true),
  squares: isOn(squares ?? true),
  /** Whether these rules apply to the site. The boss's site ids are stored as strings. */
  isEffective: listOf(projectIds).includes(String(siteId)),
})
