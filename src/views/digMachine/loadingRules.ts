import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { isOn, listOf, type Id } from '@/utils/loose'

/** What the boss has his drivers fill in on a site. */
export const loadingRules = ({ fill, soilType, squares, projectIds }: DiggerBossConfig, siteId?: Id) => ({
  fill: isOn(fill),
  soilType: isOn(soilType ?? true),
  squares: isOn(squares ?? true),
  /** The site is one of those that he has chosen for it; he stores their ids as texts. */
  isEffective: listOf(projectIds).includes(String(siteId)),
})
