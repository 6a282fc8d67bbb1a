import type { SiteConfig } from '@/utils/config'
import { isOn } from '@/utils/loose'

/** Whether the excavator is taken from the loading order, so that the user doesn't choose one. */
export const isLoadingLinked = ({ link_digger, plateConsistent }: SiteConfig['in_out']) =>
  isOn(link_digger) || isOn(plateConsistent)
