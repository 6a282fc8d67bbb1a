import type { DiggerAssignment } from '@/api/endpoints/digMachine'

/** What the camera is told for a photo of a loading. It takes the site's title as `projectId`. */
export function loadingShot({ buildingproject_related: site, digger_related }: Partial<DiggerAssignment>) {
  const title = site?.title ?? ''
  return { watermarkContent: `${title} (${digger_related?.number ?? ''})`, projectId: title }
}
