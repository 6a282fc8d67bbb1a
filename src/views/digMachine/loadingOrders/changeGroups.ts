import type { ShownLoading } from '@/components/loadings/shownLoading'
import { sameId, type Id } from '@/utils/loose'

type GroupName = 'soil' | 'car' | 'squares'
export type Options = Partial<Record<GroupName, { id: Id; title?: string }[]>>
/** The ids of the chosen options; a volume ("squares") is its own id. */
export type Chosen = Partial<Record<GroupName, Id>>

/** What can be changed in an order, each with the value that it has now. */
export const groupsOf = (order: ShownLoading) =>
  [
    {
      name: 'soil',
      title: '土类型',
      id: order.project_mucktype_related?.id,
      before: order.project_mucktype_related?.title || order.digger_mucktype?.title,
    },
    { name: 'car', title: '车型', id: order.digger_cartype?.id, before: order.digger_cartype?.title },
    {
      name: 'squares',
      title: '方数',
      id: order.project_hopper,
      before: order.project_hopper || order.digger_hopper?.hopper,
    },
  ] as const

/** The first group that offers something and has nothing chosen. */
export const unchosenGroup = (order: ShownLoading, options: Options, chosen: Chosen) =>
  groupsOf(order).find(({ name }) => options[name]?.length && chosen[name] === undefined)

export const changesAnything = (order: ShownLoading, chosen: Chosen) =>
  groupsOf(order).some(({ name, id }) => chosen[name] !== undefined && !sameId(chosen[name], id))

export const changeBody = (order: ShownLoading, { soil, car, squares }: Chosen) => ({
  id: order.id!,
  mucktype_id: order.digger_mucktype?.id?.toString(),
  hopper_id: order.digger_hopper?.id?.toString(),
  cartype_id: car?.toString(),
  projectMucktypeId: soil?.toString(),
  projectHopper: squares?.toString(),
})
