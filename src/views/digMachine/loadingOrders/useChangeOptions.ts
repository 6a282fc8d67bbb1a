/*
 * Gathers what is needed to change a loading order. The boss's settings, the order and the car
 * types are awaited one after another, and the answer is given once they are there. The site's
 * soils and volumes are fetched alongside and put into the same `options` object whenever they
 * arrive.
 */
import { shallowReactive } from 'vue'
import { carBossApi } from '@/api/endpoints/carBoss'
import { tellFailure } from '@/api/tellFailure'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useProjectStore } from '@/store/project'
import { listOf, type Id } from '@/utils/loose'
import { loadingRules } from '../loadingRules'
import type { Options } from './changeGroups'

/**
 * Serves as the rejection handler for the lists that nobody awaits: a failure is reported, its
 * group stays unset, and the order remains usable.
 */
const told = (failure: unknown) => void tellFailure(failure, '加载失败，请重试')

/** An order, whether the boss lets it be changed, and what it can be changed to. */
export function useChangeOptions(link: () => Record<string, string>) {
  const machines = useDigMachineStore()

  async function soilsOf(projectId: Id) {
    return listOf((await machines.AC_mucktypeList({ projectId, status: 1 })).data)
  }

  async function squaresOf(projectId: Id) {
    const { data } = await useProjectStore().AC_getprojectConfig({ projectId })
    return listOf(data?.in_out?.carhopperList).map((size) => ({ id: String(size), title: String(size) }))
  }

  return useAnswer(async () => {
    const { id, projectId } = link()
    const { data: config } = await useDiggerBossStore().AC_diggergetConfig(asker())
    // `loadingRules` looks for the site id as a string, so a numeric 105 in the list would never
    // match "105".
    const projectIds = listOf(config?.projectIds).map(String)
    const rules = loadingRules({ ...config, projectIds }, projectId)
    const order: ShownLoading | undefined = listOf(
      (await machines.AC_getLoadingInfo({ id, ...asker() })).data,
    )[0]
    if (!order) return

    // Reactive, because the site's lists may arrive after the page is rendered.
    const options = shallowReactive<Options>({})
    // The lists belong to the site of the order itself, whereas the rules above were taken for the
    // `projectId` in the link.
    const site = order.project_id
    if (site && rules.soilType) soilsOf(site).then((soils) => (options.soil = soils), told)
    // This one is awaited, so unlike the two lists around it a failure here rejects the whole
    // load.
    const cars = await carBossApi.cartypeList({ bossId: order.digger_related?.boss_id ?? '', status: 1 })
    // An answer that isn't an array becomes an empty list, and a group without options needs no
    // choice.
    options.car = Array.isArray(cars) ? listOf(cars) : []
    if (site && rules.squares) squaresOf(site).then((sizes) => (options.squares = sizes), told)
    return { data: { order, options, isChangeable: rules.fill && rules.isEffective } }
  })
}
