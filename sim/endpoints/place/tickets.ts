/*
 * Registers the endpoints for a dumping site's soil types and for its batches of tickets. Handlers
 * find the site or batch through world.ts, which refuses an unknown id, and then edit the found
 * object in place, so that a later request in the same world sees the change. Batches are answered
 * as batchRow makes them, without their inner lists of tickets and prints.
 */
import { is, sameId } from '../../../src/utils/loose.ts'
import { addBatch, ownSoilType } from '../../data/dumpingSites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { batchOf, batchRow, dumpingSiteOf, dumpingSitesOf, ticketRow } from './world.ts'

const isUnused = ({ status }: { status?: number | string }) => is(status, 1)

serve({
  '/api/type/list': (world, { placeId }) => dumpingSiteOf(world, placeId).soilTypes,
  '/api/type/add'(world, { placeId, title }) {
    const { soilTypes } = dumpingSiteOf(world, placeId)
    if (soilTypes.some((type) => type.title === title)) throw refuse('该土类型已存在')
    const type = ownSoilType(title)
    soilTypes.push(type)
    return { id: type.id }
  },
  '/api/type/unbind'(world, { id }) {
    // The request names no site, so the type is taken off whichever one holds it. It is matched by
    // the id in its first `map` entry, not by its own id.
    for (const site of dumpingSitesOf(world))
      site.soilTypes = site.soilTypes.filter(({ map }) => !sameId(map?.[0].id, id))
  },

  '/api/ticket/create'(world, sale) {
    addBatch(dumpingSiteOf(world, sale.muckPlaceId), {
      project_title: sale.projectTitle,
      purchaser_name: sale.purchaserName,
      mobile: sale.mobile,
      muck_type_name: sale.muckTypeName,
      car_hopper: sale.carHopper,
      count: Number(sale.count),
      money: Number(sale.money) * Number(sale.count),
      ticket_remark: sale.ticketRemark,
    })
  },
  '/api/ticket/batchList': (world, { muckPlaceId, startTime = '', endTime = '9999' }) =>
    dumpingSiteOf(world, muckPlaceId)
      .batches.filter(({ create_time = '' }) => create_time >= startTime && create_time <= endTime)
      .map(batchRow),
  '/api/ticket/batchDelete'(world, { batchNumber }) {
    const batch = batchOf(world, batchNumber)
    // Used tickets keep their status 2 and so stay in the records. The voided ones no longer pass
    // isUnused, which keeps them out of later prints.
    for (const voided of [batch, ...batch.tickets.filter(isUnused)]) voided.status = -1
  },

  '/api/ticket/getByBatchNumber'(world, { batchNumber, printRemark: print_remark, ticketNumber }) {
    const batch = batchOf(world, batchNumber)
    const [first, last] = ticketNumber.map(Number)
    // Tickets are numbered from 1 and both ends count: 3 to 5 becomes slice(2, 5), the third to
    // the fifth ticket.
    const tickets = batch.tickets.slice(first - 1, last).filter(isUnused)
    for (const ticket of tickets) Object.assign(ticket, { print_remark, batch_history_fk: { print_remark } })
    // A range with no unused ticket leaves no trace in the history. Otherwise the entry keeps the
    // range as asked for, while print_count has just the unused ones: 1 to 5 with two used gives
    // 3.
    if (tickets.length)
      batch.prints.unshift({
        batch_number: batchNumber,
        begin_ticket_id_FK: first,
        end_ticket_id_FK: last,
        print_count: tickets.length,
        print_remark,
        create_time: timeText(),
      })
    return tickets.map((ticket) => ticketRow(batch, ticket))
  },
  '/api/ticket/getBatchHistory'(world, { batchNumber }) {
    const batch = batchOf(world, batchNumber)
    return batch.prints.map((print) => ({ ...print, batch_fk: batchRow(batch) }))
  },
  '/api/ticket/listByBatch'(world, { batchNumber }) {
    const batch = batchOf(world, batchNumber)
    const used = batch.tickets.filter(({ status }) => is(status, 2))
    return { used, unUse: batch.tickets.filter(isUnused), batch: batchRow(batch) }
  },
})
