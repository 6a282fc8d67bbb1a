import { adminApi } from '@/api/endpoints/admin'
import { findCaptain } from '@/components/releaseForm/truck/truckLookups'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { is, sameId, type Id } from '@/utils/loose'

/** Adds a fleet that the site doesn't know yet; undefined when the server doesn't want it. */
async function addFleet(title: string, family: GateFamily) {
  const project = useProjectStore()
  const site = { projectId: project.Selected.id, ...family.driverOut() }
  const reply = await adminApi.addManagerCarTeam({ ...site, userId: useUserStore().info.id, title })
  const id = reply.status === 0 ? reply.data?.newId : undefined
  if (!id) return
  project.AC_getCarTeamList(site).catch(() => {})
  return { id, title }
}

/** The fleet to which the site's boss has bound the truck. */
async function findBoundFleet(family: GateFamily, knowsFleets: () => Promise<boolean>) {
  const project = useProjectStore()
  if (!project.releaseplateConfig.plateNumberBind) return
  const bossId = project.Selected.create_user?.id ?? ''
  const carPlate = useOrderStore().orderInfo.plateNumber
  const { data } = await project.getCarHopper_ac({ bossId, carPlate, ...family.driverOut() })
  const title = data?.[0]?.team
  if (!title || !(await knowsFleets())) return
  return project.motorcadeList.find((fleet) => fleet.title === title) ?? addFleet(title, family)
}

/** Fills in the truck's fleet: the one to which it is bound, else that of its owner. */
export async function findFleet(family: GateFamily) {
  const order = useOrderStore()
  const project = useProjectStore()
  /** Among them is the last release, which may fill in a fleet that the site no longer has. */
  const earlierAnswers = order.openQuestions.map(({ answer }) => answer)
  const { id: projectId, projectConfig } = project.Selected
  const set = forThisTruck((fleet: { id: Id; title: string }) => order.MU_set_car_company(fleet, 'lookup'))
  const dropForeign = forThisTruck(() => {
    const { carCompanyId } = order.orderInfo
    if (!project.motorcadeList.some(({ id }) => sameId(id, carCompanyId))) set({ id: '', title: '' })
  })

  const isCopyRead = project.AC_getCarTeamListLast()
  // An empty list only means "no fleets" once the phone's copy has been read.
  const knowsFleets = async () => project.motorcadeList.length > 0 || isCopyRead

  const bound = await findBoundFleet(family, knowsFleets).catch(() => undefined)
  if (bound) return set(bound)
  const captain = await findCaptain({ projectId, ...family.driverOut() })
  if (captain?.car_company && is(projectConfig.in_out.auto_related_captain, 1)) set(captain.car_company)
  await Promise.all(earlierAnswers)
  if (await knowsFleets()) dropForeign()
}
