/*
 * Keeps the choice lists (soil types, truck types, hoppers, companies and work items) and serves
 * listing, adding and changing for them. The three operations are shared: withStatus filters rows,
 * add appends one and changeIn sets a row's status. The handlers differ in the list they work on,
 * and rows are changed in place, so a later listing sees the change.
 */
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { carTypesOf, companiesOf, hoppersOf, soilTypesOf, workItemsOf } from '../../data/diggerSettings.ts'
import { newId } from '../../data/sites.ts'
import { refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'

interface Choice {
  id: number
  status: number
}

const withStatus = <Row extends Choice>(rows: Row[], status?: Id) =>
  rows.filter((row) => sameId(row.status, status))

/** Some lists come without an envelope. */
const bare = (rows: Choice[], status: Id) => new Reply(withStatus(rows, status) as never)

/**
 * A row counts as a duplicate only when every given field is strictly equal, whatever its status.
 * A work item with show_hours 1 may therefore stand beside one of the same title with show_hours
 * 0, and a hopper is turned into a number first, as '18' would not equal a stored 18.
 */
function add<Fields extends object>(rows: (Choice & Fields)[], fields: Fields) {
  const isSame = (row: Fields) =>
    Object.entries(fields).every(([key, value]) => row[key as keyof Fields] === value)
  if (rows.some(isSame)) throw refuse('名称已存在')
  rows.push({ id: newId(), status: 1, ...fields })
  return new Reply({ status: 0, errmsg: '添加成功' })
}

/**
 * Takes a function instead of a list because the handler is built once at registration, while the
 * list depends on the world of each request.
 */
const changeIn =
  (rowsOf: (world: World) => Choice[]) =>
  (world: World, { id, status }: { id: Id; status: Id }) => {
    const row = rowsOf(world).find((one) => sameId(one.id, id))
    if (!row) throw refuse('记录不存在')
    row.status = Number(status)
  }

const itemsOfType = (world: World, type?: Id) => workItemsOf(world).filter((item) => is(type, item.type))

serve({
  '/diggerapi/digger/mucktypeList': (world, { status }) => bare(soilTypesOf(world), status),
  '/diggerapi/digger/addMucktype': (world, { title }) => add(soilTypesOf(world), { title }),
  '/diggerapi/digger/changeMucktype': changeIn(soilTypesOf),

  '/diggerapi/digger/cartypeList': (world, { status }) => bare(carTypesOf(world), status),
  '/diggerapi/digger/addCartype': (world, { title }) => add(carTypesOf(world), { title }),
  '/diggerapi/digger/changeCartype': changeIn(carTypesOf),

  '/diggerapi/digger/hopperList': (world, { status }) => bare(hoppersOf(world), status),
  '/diggerapi/digger/addHopper': (world, { hopper }) => add(hoppersOf(world), { hopper: Number(hopper) }),
  '/diggerapi/digger/changeHopper': changeIn(hoppersOf),

  '/diggerapi/digger/getCompanyList': (world, { status }) => withStatus(companiesOf(world), status),
  '/diggerapi/digger/addCompany': (world, { title }) => add(companiesOf(world), { title }),
  '/diggerapi/digger/editCompany': changeIn(companiesOf),

  '/diggerapi/digger/diggerItemsList': (world, { type, status = 1 }) =>
    withStatus(itemsOfType(world, type), status),
  '/diggerapi/digger/diggerItems': (world) => withStatus(itemsOfType(world, 0), 1),
  '/diggerapi/digger/addDiggerItems': (world, { type = 0, title, items, hours, count }) =>
    add(workItemsOf(world), {
      type: Number(type),
      work_items: title ?? items ?? '',
      show_hours: hours ? 1 : 0,
      show_count: count ? 1 : 0,
    }),
  '/diggerapi/digger/editDiggerItems': changeIn(workItemsOf),
  '/diggerapi/digger/updateDiggerItems': changeIn(workItemsOf),
})
