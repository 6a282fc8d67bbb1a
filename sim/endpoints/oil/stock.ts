/*
 * Serves the stock records of the stations and lets stock be booked or removed by hand. Records
 * carry one pair of direction codes, and the endpoints for card orders speak the swapped pair, so
 * those convert with otherCode on the way in and again on the way out. Both groups share the same
 * helpers, which expect the stored codes.
 */
import type { StationDays, StockQuery } from '@/api/endpoints/oil'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import type { Station } from '../../data/fuel.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { dayCounts, within } from './days.ts'
import { bookStock, fuelOf, stationOf } from './world.ts'

/**
 * These match what bookStock writes as change_type: 1 for an amount below zero, 2 for one above.
 */
const OUT = 1
const IN = 2

/** Stations with card orders name the two directions the other way round. */
const otherCode = (direction?: Id) => (direction ? OUT + IN - Number(direction) : undefined)

/**
 * Without a direction both kinds are returned, newest first as bookStock stores them.
 */
const recordsOf = ({ stock }: Station, direction?: Id) =>
  stock.filter(({ change_type }) => !direction || sameId(change_type, direction))

const balancesOf = ({ tanks: [fuel, urea] }: Station) => ({
  total_in: fuel.totalIn,
  urea_stock: urea.balance,
  urea_total_in: urea.totalIn,
})

/**
 * Builds one handler per direction. The period, direction and material narrow only the page; the
 * balances are those of the tanks now.
 */
const listing =
  (direction?: Id) =>
  (world: World, { oilproject_id_FK, material_type, page, ...period }: StockQuery) => {
    const station = stationOf(world, oilproject_id_FK)
    const records = recordsOf(station, direction).filter((one) => sameId(one.material_type, material_type))
    return {
      ...pageOf(within(records, period), { page }),
      ...balancesOf(station),
      stock_number: station.tanks[0].balance,
    }
  }

/**
 * The figure is the number of records on a day, not the amount moved. The type must already be a
 * stored code.
 */
const marks = (world: World, { oilId, type, ...period }: Omit<StationDays, 'type'> & { type?: Id }) =>
  dayCounts(recordsOf(stationOf(world, oilId), type), period).map(({ date, orderAmount }) => ({
    date,
    stockAmount: orderAmount,
  }))

function bookByHand(station: Station, material: Id, amount: number, remarks?: string) {
  // The check comes before booking, so a refusal leaves no trace: from 50, taking 60 is refused
  // and taking 50 leaves 0. Orders book without this check.
  if (station.tanks[Number(material)].balance + amount < 0) throw refuse('库存不足')
  bookStock(station, material, amount, { remarks })
}

serve({
  '/oilapi/OilStock/list': listing(),
  '/oilapi/OilStock/inList': listing(IN),
  '/oilapi/OilStock/outList': listing(OUT),
  '/oilapi/OilStock/changeStock': (
    world,
    { oilproject_id_FK, material_type, stock_cost, change_type, remarks },
  ) => {
    const station = stationOf(world, oilproject_id_FK)
    // The cost arrives unsigned and gets its sign from the direction, so 200 with code 1 is booked
    // as -200.
    bookByHand(station, material_type, Number(stock_cost) * (is(change_type, OUT) ? -1 : 1), remarks)
    return { ...balancesOf(station), stock_balance: station.tanks[0].balance }
  },
  '/oilapi/OilStock/delete': (world, { id }) => {
    const isIt = (record: { id: number }) => sameId(record.id, id)
    // Only the record's id is sent, so the station is found through its records.
    const station = fuelOf(world).stations.find(({ stock }) => stock.some(isIt))
    if (!station) return refuse('记录不存在')
    const [{ material_type, change_type, stock_cost }] = station.stock.splice(
      station.stock.findIndex(isIt),
      1,
    )
    // Undoes the record: one that took out 200 puts 200 back, one that brought in 200 takes it
    // away.
    station.tanks[Number(material_type)].balance += Number(stock_cost) * (is(change_type, OUT) ? 1 : -1)
    return { ...balancesOf(station), stock_number: station.tanks[0].balance }
  },
  '/oilapi/OilCount/calendarStockCount': marks,

  '/oilapi/oilorder/getStockHistory': (world, { oilId, type, page, ...period }) => {
    const station = stationOf(world, oilId)
    // A type of 1 selects records stored as 2, since 1 + 2 - 1 is 2, and each comes back out as 1.
    // Without a type both directions are listed.
    const entries = within(recordsOf(station, otherCode(type)), period).map((record) => ({
      type: otherCode(record.change_type),
      volume: record.stock_cost,
      stock: record.stock_balance,
      remark: record.remarks,
      create_time: record.create_time,
    }))
    // Only the first tank is reported; setStock books on that same tank.
    const [{ balance, totalIn }] = station.tanks
    return { ...pageOf(entries, { page }), count: { stock: balance, totalIn } }
  },
  '/oilapi/oilorder/setStock': (world, { oilId, volume, type, remark }) =>
    bookByHand(stationOf(world, oilId), 0, Number(volume) * (otherCode(type) === OUT ? -1 : 1), remark),
  '/oilapi/oilorder/calendarStock': (world, days) => marks(world, { ...days, type: otherCode(days.type) }),
})
