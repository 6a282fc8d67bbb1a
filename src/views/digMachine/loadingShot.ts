import type { DiggerAssignment } from '@/api/endpoints/digMachine'

/** The camera's parameters for a loading photo. Its `projectId` really is the site's title. */
export function loadingShot({ buildingproject_related: site, digger_related }: Partial<DiggerAssignment>) {
  const title = site?.title ?? ''
  return { watermarkContent: `${title} (${digger_related?.number ?? ''})`, projectId: title }
}
