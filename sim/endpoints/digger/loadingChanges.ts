/*
 * Deletes and edits loading slips, with both kinds of change passing through changeable first.
 * That check throws for a slip that is missing, deleted or already tied to a release order, so a
 * refused request alters nothing. Deletion only marks the slip and stores the operation, while an
 * edit puts the values before and after at the head of its history.
 */
import type { LoadingValues } from '@/api/endpoints/digMachine'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { carTypesOf } from '../../data/diggerSettings.ts'
import { excavatorsOf, type Loading } from '../../data/excavators.ts'
import { contactOf, type Person } from '../../data/people.ts'
import { refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

export function loadingOf(world: World, id?: Id) {
  const loading = excavatorsOf(world).loadings.find((one) => sameId(one.id, id))
  if (!loading) throw refuse('装车单不存在')
  return loading
}

function changeable(world: World, id: Id) {
  const loading = loadingOf(world, id)
  if (is(loading.status, -1)) throw refuse('装车单已删除')
  if (loading.muckorder_id) throw refuse('装车单已关联放行单，不能修改或删除')
  return loading
}

const operation = (user: Person | undefined, operation_remark: string) => ({
  operator: user && contactOf(user),
  operation_time: timeText(),
  operation_remark,
})

const valuesOf = ({ project_mucktype_related, digger_cartype, project_hopper }: Loading): LoadingValues => ({
  project_mucktype_title: project_mucktype_related?.title,
  cartype_id: digger_cartype?.id ?? 0,
  cartype: digger_cartype,
  project_hopper,
})

serve({
  '/diggerapi/digger/updateOrderApplyStatus': (world, { diggerLoadingId }) =>
    void changeable(world, diggerLoadingId),
  '/diggerapi/digger/delDiggerLoading'(world, { id, operation_remark }, user) {
    Object.assign(changeable(world, id), { status: -1, del_history: operation(user, operation_remark) })
    return new Reply({ status: 0, errmsg: '删除成功' })
  },
  '/diggerapi/digger/updateOrderLoading'(world, change, user) {
    const loading = changeable(world, change.id)
    // Taken before the assignments below. Both snapshots hold references, which is enough because
    // the edit puts new objects in place and does not alter the old ones.
    const before = valuesOf(loading)
    const site = world.sites.find(({ id }) => sameId(id, loading.project_id))
    // The soil must belong to the slip's own site; an id unknown there leaves the old soil as it
    // is.
    const soil = site?.muckTypes.find(({ id }) => sameId(id, change.projectMucktypeId))
    if (soil) Object.assign(loading, { project_mucktype_id: soil.id, project_mucktype_related: { ...soil } })
    loading.digger_cartype =
      carTypesOf(world).find(({ id }) => sameId(id, change.cartype_id)) ?? loading.digger_cartype
    // A hopper that is not sent keeps its value, but a 0 would be taken, since ?? falls back only
    // on null and undefined.
    loading.project_hopper = change.projectHopper ?? loading.project_hopper
    const content = { before, after: valuesOf(loading) }
    ;(loading.update_history ??= []).unshift({ ...operation(user, change.operation_remark), content })
    return new Reply({ status: 0, errmsg: '修改成功' })
  },
})
