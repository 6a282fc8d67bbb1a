import dayjs from 'dayjs'
import type { MaterialProject } from '@/api/endpoints/wareBoss'
import { jsbridge } from '@/api/jsbridge'
import { asker } from '@/store/asker'
import { useWareAdminStore } from '@/store/wareAdmin'
import { chosenShift } from '@/utils/chosenShift'
import { sameId } from '@/utils/loose'

const YARD_SCALES = 5

const weighbridges = () =>
  [
    ['料场进场地磅', 'SGInWagonBalance'],
    ['料场出场地磅', 'SGOutWagonBalance'],
  ].map(([title, mode]) => ({ title, IP: window.AppBaseConfig.yardScaleIp, port: '23', mode }))

const ignore = () => {}

/** The following pages work on this yard, and read its id from either field. */
export const chooseYard = (project: MaterialProject) =>
  useWareAdminStore().AC_Ware_set_selected_project({ ...project, id: project.project_id_FK })

export const loadChoices = () => void useWareAdminStore().AC_Ware_configList(asker()).catch(ignore)

/** Works offline: the server is notified, but not waited for. */
export function toWorking(project: MaterialProject, workType: string) {
  const yard = useWareAdminStore()
  const id = project.project_id_FK
  chosenShift.set(workType)
  yard.AC_Ware_wareAdminWork({ ...asker(), projectId: id, workType }).catch(ignore)
  yard.MU_Ware_WORKPROJECT({ id, worktime: dayjs().format('YYYY/MM/DD HH:mm:ss'), workType })

  chooseYard(project)
  yard.AC_Ware_get_wareConfig(id)
  loadChoices()
  jsbridge.getConfigServer({ projectID: id, configServers: JSON.stringify(weighbridges()) })
  jsbridge.WagonConnect({ type: YARD_SCALES })
}

/** Goes off duty at once, without waiting for the server. */
export function endDuty() {
  const yard = useWareAdminStore()
  chosenShift.remove()
  yard.MU_Ware_WORKPROJECT({})
  yard.AC_Ware_wareAdminOff({ ...asker(), projectId: yard.project.project_id_FK! }).catch(ignore)
}

/** A duty at a yard that is no longer among them ends. */
export async function loadOwnYards() {
  const yard = useWareAdminStore()
  const projects = await yard.AC_Ware_Admin_materialProjectlist(asker())
  if (projects.some(({ project_id_FK: id }) => sameId(id, yard.workProject.id))) return
  yard.MU_Ware_WORKPROJECT({})
}
