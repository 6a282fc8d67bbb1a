/*
 * Serves the lists that a building site keeps, such as muck types, dumping places, sources and
 * diggers, as well as its prices. Handlers fetch the site through siteOf and edit it in place.
 * Types and places share the handlers made by `choices`, which switch isUsed instead of removing a
 * row. Prices sit in one flat table on the site, keyed by unit, place, type and hopper size;
 * pricesOf lays them out as nested tables with defaults, and both handlers that save prices write
 * to the flat one.
 */
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { gateDiggersOf } from '../../data/excavators.ts'
import { newId, type Site } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve, type Sent } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { siteOf } from '../find.ts'

type Choice = 'muckPlaces' | 'muckTypes'

/** Muck types and dumping places are kept alike: a site takes them into use and out of it. */
function choices<Kind extends Choice>(kind: Kind) {
  // Rows whose ids aren't named keep their state, and an id without a row is passed over.
  function use(world: World, projectId: Id, ids: Id[], isUsed: boolean) {
    for (const row of siteOf(world, projectId)[kind])
      if (ids.some((id) => sameId(id, row.id))) row.isUsed = isUsed
  }

  return {
    list: (world: World, { projectId, status }: Sent<'/api/mucktype/list'>) =>
      siteOf(world, projectId)[kind].filter(({ isUsed }) => isUsed === (Number(status) === 1)) as Site[Kind],
    add(world: World, { projectId, title, ...details }: Sent<'/api/mucktype/add'>) {
      const rows: Site[Choice] = siteOf(world, projectId)[kind]
      // A title is refused only while its row is in use. A row out of use is brought back at its
      // old index with the new details, and finds its saved prices again because those are keyed
      // by title.
      const known = rows.find((row) => row.title === title)
      if (known?.isUsed) return refuse('名称已存在', -3)
      const row = { ...details, ...(kind === 'muckPlaces' && { create_site: 1 }), title, isUsed: true }
      if (known) Object.assign(known, row)
      else rows.push({ ...row, id: newId() })
    },
    select: (world: World, { projectId, enableIdArr }: Sent<'/api/mucktype/batchSet'>) =>
      use(world, projectId, enableIdArr, true),
    unbind: (world: World, { projectId, disableIdArr }: Sent<'/api/mucktype/unbind'>) =>
      use(world, projectId, disableIdArr, false),
  }
}

const placeChoices = choices('muckPlaces')
const typeChoices = choices('muckTypes')

/** A row that is out of use keeps its index, so that the other rows keep their default prices. */
const table = <Cell>(rows: (string | false)[], cell: (row: string, i: number) => Cell) =>
  Object.fromEntries(rows.flatMap((row, i) => (row ? [[row, cell(row, i)] as const] : [])))

/**
 * A row out of use turns into false, which `table` skips without closing the gap.
 */
const inUse = (rows: Site[Choice]) => rows.map(({ title, isUsed }) => isUsed && title)

/** Place or "自倒" → muck type → hopper size → the price of a trip; the price of a ton has no sizes. */
function pricesOf({ muckPlaces, muckTypes, prices, projectConfig }: Site, unit: number) {
  // These four sizes stand in when the site's settings have no list of their own.
  const hoppers = projectConfig.in_out?.carhopperList ?? ['10.6', '11.6', '18', '20']
  // Reads a saved price by its key, such as 1/place/type/18, and falls back on the usual one.
  // Because of ??, a saved price of 0 stands. The key goes out as `id`, and addMuckPrice stores
  // under the id it gets back, so the two must keep the same form.
  const cell = (usual: number, ...place: string[]) => {
    const id = [unit, ...place].join('/')
    return { id, price: prices[id] ?? usual }
  }
  // '自倒' has index 0, so the site's first place has i = 1. For that place, the third type (k = 2)
  // and the second size (n = 1), a trip costs 120 + 30 + 20 + 60 = 230 by default, and a ton 8 + 1
  // + 2 = 11.
  return table(['自倒', ...inUse(muckPlaces)], (place, i) =>
    table(inUse(muckTypes), (type, k) =>
      unit === 1
        ? table(hoppers, (hopper, n) => cell(120 + 30 * i + 10 * k + 60 * n, place, type, hopper))
        : cell(8 + i + k, place, type),
    ),
  )
}

const bossMuckPlaces = [
  { id: 61, title: '大鹏受纳场', city: '深圳市', address: '大鹏新区葵涌街道' },
  { id: 62, title: '惠阳回填点', city: '惠州市', address: '惠阳区淡水街道' },
]

serve({
  '/api/muckplace/list': placeChoices.list,
  '/api/muckplace/add': placeChoices.add,
  '/api/muckplace/batchSet': placeChoices.select,
  '/api/muckplace/unbind': placeChoices.unbind,
  '/api/mucktype/list': typeChoices.list,
  '/api/mucktype/add': typeChoices.add,
  '/api/mucktype/batchSet': typeChoices.select,
  '/api/mucktype/unbind': typeChoices.unbind,

  '/api/muckplace/getBossMuckPlaceList': (world, { projectId }) => {
    const { muckPlaces } = siteOf(world, projectId)
    // Lists under each of the boss's places the site's rows made from it, including those out of
    // use. An empty list means that the site hasn't added the place.
    return bossMuckPlaces.map((place) => ({
      ...place,
      apply_muckplace: muckPlaces.filter(({ boss_muckplace_id_FK }) => boss_muckplace_id_FK === place.id),
    }))
  },
  '/api/muckplace/addBossMuckPlace': (world, { id, projectId }) => {
    const place = bossMuckPlaces.find((one) => sameId(one.id, id))
    if (!place) return refuse('渣土场不存在')
    // The site gets a row with an id of its own; boss_muckplace_id_FK is the link that
    // getBossMuckPlaceList looks for.
    const row = { id: newId(), title: place.title, isUsed: true, boss_muckplace_id_FK: place.id }
    siteOf(world, projectId).muckPlaces.push(row)
  },

  '/api/muckplace/getInMuckplace': (world, { project_id }) => siteOf(world, project_id).sources,
  '/api/muckplace/addInMuckplace': (world, { project_id, title }) => {
    siteOf(world, project_id).sources.push({ id: newId(), title })
  },
  '/api/muckplace/editInMuckplace': (world, { id }) => {
    // Removes the source. The request names no site, so the id is looked for on all of them.
    for (const site of world.sites) site.sources = site.sources.filter((row) => !sameId(row.id, id))
  },

  '/api/digger/diggerList': (world, { projectId }) => gateDiggersOf(world, siteOf(world, projectId)),
  '/api/digger/addDigger': (world, { projectId, name }) => {
    siteOf(world, projectId).diggers.push({ id: newId(), digger_name: name })
  },
  '/api/digger/delDigger': (world, { projectId, diggerId }) => {
    const site = siteOf(world, projectId)
    site.diggers = site.diggers.filter(({ id }) => !sameId(id, diggerId))
  },

  '/api/price/getPriceListByMuck': (world, { projectId, type }) => {
    const site = siteOf(world, projectId)
    // With a type the answer is that one table; without it, both tables come under their unit
    // numbers.
    return type ? pricesOf(site, Number(type)) : { 1: pricesOf(site, 1), 2: pricesOf(site, 2) }
  },
  '/api/price/addMuckPrice': (world, { projectId, arr }) => {
    for (const { id = '', price = 0 } of arr) siteOf(world, projectId).prices[id] = price
  },
  '/api/price/getPriceList': (world, { projectId, isAssign }) => {
    const { places, types } = siteOf(world, projectId).tripPrices
    return Number(isAssign) === 1 ? places : types
  },
  '/api/price/batchAddPrice': (world, { projectId, placeArr, typeArr }) => {
    const { muckPlaces, muckTypes, tripPrices, prices } = siteOf(world, projectId)
    const titled = (rows: { id: Id; title: string }[], id?: Id) => rows.find((row) => sameId(row.id, id))
    // Without placeArr the saved place prices stay as they are and are written to the flat table
    // again below.
    if (placeArr)
      tripPrices.places = placeArr.map(({ id, ...price }) => ({
        ...price,
        muckplace: titled(muckPlaces, id),
      }))
    // The loop below spreads both lists over the flat table. A place price of 200 for hopper 18
    // names no muck type, so it is stored once for each type of the site, under 1/place/type/18. A
    // type price names no place and goes under '自倒'. Types come last, so they win where keys
    // coincide.
    tripPrices.types = typeArr.map(({ id, ...price }) => ({ ...price, mucktype: titled(muckTypes, id) }))
    // The gate reads only the newer table.
    for (const { muckplace, mucktype, carhopper, price = 0 } of [...tripPrices.places, ...tripPrices.types])
      for (const { title } of mucktype ? [mucktype] : muckTypes)
        prices[[1, muckplace?.title ?? '自倒', title, carhopper].join('/')] = price
  },
})
