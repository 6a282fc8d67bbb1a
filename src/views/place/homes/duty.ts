/*
 * Tells whether the user is on duty at another site, and puts him to work at a given one: the
 * store selects the site, the phone's bridge gets its equipment settings, and then the server is
 * told.
 */
import dayjs from 'dayjs'
import type { PlaceProject } from '@/api/endpoints/place'
import { jsbridge } from '@/api/jsbridge'
import { asker } from '@/store/asker'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { sameId, toNumber } from '@/utils/loose'

const DUMPING_SITE_SCALE = 6

/**
 * False while no project is selected or no duty is recorded. On duty at 701 with some project
 * selected, site 702 gives true and site 701 false.
 */
export function worksElsewhere(site: PlaceProject) {
  const { project, working } = usePlaceStore()
  return (
    toNumber(project.id, 0) > 0 && toNumber(working.projectId, 0) > 0 && !sameId(working.projectId, site.id)
  )
}

/** Works offline: the server is notified, but not waited for. */
export function goToWork(site: PlaceProject) {
  const place = usePlaceStore()
  const { id: projectId, config } = site

  place.MU_Place_setSelectedProject(site)
  usePlaceAdminStore().loadSettings()

  const configServers = config?.equipConfig ? JSON.stringify(config.equipConfig) : ''
  jsbridge.getConfigServer({ projectID: projectId, configServers })
  jsbridge.WagonConnect({ type: DUMPING_SITE_SCALE, projectID: projectId })

  void place.AC_Place_toWork({ projectId, worktime: dayjs().format('YYYY/MM/DD HH:mm:ss') })
  place.AC_Place_goToWork({ ...asker(), projectId }).catch(() => {})
}
