import type { SiteConfig } from '@/utils/config'
import { isOn } from '@/utils/loose'

/** Where the excavator comes from its loading order, nobody chooses it. */
export const isLoadingLinked = ({ link_digger, plateConsistent }: SiteConfig['in_out']) =>
  isOn(link_digger) || isOn(plateConsistent)
