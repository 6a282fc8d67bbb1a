/*
 * Shows and corrects the stock of the yards' materials. Each yard has a list of movements with
 * signed tonnes, and the handlers filter it by material, period and direction. A manual correction
 * adds a movement through bookMaterial instead of changing a total, while editing a remark changes
 * the stored movement itself.
 */
import { is, sameId } from '../../../src/utils/loose.ts'
import { directionOf } from '../../../src/utils/yard.ts'
import { total } from '../../amounts.ts'
import type { Offer, Yard } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { isInPeriod } from '../find.ts'
import {
  bookMaterial,
  materialRow,
  offersOf,
  stockOf,
  yardOf,
  yardOrdersOf,
  yardsOf,
  type YardFilter,
} from './world.ts'

const allMovements = (world: World) => yardsOf(world).yards.flatMap(({ movements }) => movements)

const isDuring =
  ({ startDateTime: startDate, endDateTime: endDate }: YardFilter) =>
  ({ create_time }: { create_time: string }) =>
    isInPeriod(create_time, { startDate, endDate })

function stockRow(world: World, yard: Yard, material: Offer, period: YardFilter) {
  // bookMaterial stores materialId as a number, which is why a strict comparison will do here.
  const movements = yard.movements
    .filter((one) => one.materialId === material.itemId)
    .filter(isDuring(period))
  // Adds up one direction as positive tonnes. Movements of 120, -30 and -20 give 120 for sign 1
  // and 50 for sign -1.
  const tonnes = (sign: number) => total(movements.map(({ quantity }) => Math.max(sign * quantity, 0)))
  const orders = yardOrdersOf(world, 'out', period)
  // The stock is the present one, whatever the period; the other figures keep to the period.
  return {
    ...materialRow(material),
    stock: stockOf(yard, material.itemId),
    outTotal: orders.filter((order) => sameId(order.material_id_FK, material.itemId)).length,
    outWeight: tonnes(-1),
    inWeight: tonnes(1),
  }
}

serveYard({
  '/api/material/list': (world, query) => {
    // With a materialId the direction doesn't matter; without one it selects the offers.
    const yard = yardOf(world, query.projectId)
    const materials = query.materialId
      ? yard.materials.filter(({ itemId }) => sameId(itemId, query.materialId))
      : offersOf(yard.materials, directionOf(query.inOut ?? query.type))
    return materials.map((material) => stockRow(world, yard, material, query))
  },
  '/api/material/getInOutList': (world, { id, inOut, ...period }) =>
    allMovements(world)
      .filter(({ materialId }) => sameId(materialId, id))
      .filter(({ quantity }) => is(inOut, 0) || is(inOut, quantity > 0 ? 1 : 2))
      .filter(isDuring(period)),
  '/api/material/setStock': (world, { projectId, materialId, quantity, remark }) => {
    const yard = yardOf(world, projectId)
    // Stock may fall to zero but not below: with 50 tonnes, -50 passes and -60 is refused.
    if (stockOf(yard, materialId) + quantity < 0) throw refuse('库存不足')
    bookMaterial(yard, materialId, quantity, { remark })
  },
  '/api/inout/updateDetail': (world, { id, remark }) => {
    const movement = allMovements(world).find((one) => sameId(one.id, id))
    if (!movement) throw refuse('记录不存在')
    movement.remark = remark
  },
})
