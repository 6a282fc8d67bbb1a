/*
 * Times the app's own stores and ticket builder in the browser, with the generated data of a big
 * site, and leaves the medians in `window.measurements`. The three measurements share one Pinia
 * and depend on their order: selecting the site fills the stores, and pricing and ticket building
 * then use them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { buildFixedTicketJob } from '@/print/releaseTicket/fixedTicket'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'

/** The largest site: 500 fleets, 300 places, 2,000 known plates, and about 10,000 prices. */
const rows = (name: string, count: number) =>
  Array.from({ length: count }, (_, i) => ({ id: i + 1, title: `${name}${i + 1}` }))
const table = <Value>(keys: string[], value: Value) => Object.fromEntries(keys.map((key) => [key, value]))
const titles = (list: { title: string }[]) => list.map(({ title }) => title)

const [fleets, places, muckTypes] = [rows('车队', 500), rows('渣土场', 300), rows('土类型', 4)]
const sizes = ['10', '12', '15', '18', '20', '22', '25', '30']
/**
 * One price for each type and size. Repeated for 300 places, that makes 300 × 4 × 8 = 9,600
 * prices.
 */
const perTrip = table(titles(muckTypes), table(sizes, { price: '450' }))
const plates = titles(rows('粤B', 2000))

/** As the phone keeps it. */
const stored = JSON.stringify({
  site: {
    id: 7,
    title: '滨江新城',
    projectConfig: { plateConfigList: { plateConfig: 1, plateList: plates } },
    muckPlaceList: places,
    muckTypeList: muckTypes,
  },
  rule: { plateSwitch: true, plateProjectId: 7, plateList: plates, plateNumberBind: false },
  fleets: { car_company: fleets },
  prices: { 1: table(titles(places), perTrip), 2: table(titles(places), table(titles(muckTypes), {})) },
})

/**
 * Parsing is part of the measured time, and gives the stores fresh objects at each run.
 */
function selectSite() {
  const { site, rule, fleets: lists, prices } = JSON.parse(stored)
  const project = useProjectStore()
  project.SET_SELECT_PROJECT(site)
  project.SET_PROJECT_PLATELIST(rule)
  project.MU_set_motorcadeList(lists)
  useOrderStore().MU_Site_orderPriceList(prices)
}

/**
 * Uses the last place and type. The price of 450 proves that '30.00' has found the entry under
 * '30'; a failed lookup would otherwise be timed as a success.
 */
function priceOrder() {
  const order = useOrderStore()
  order.MU_set_order_muckplace(places[299])
  order.MU_set_order_mucktype(muckTypes[3])
  order.SET_ORDER_CARHOPPER('30.00')
  order.AC_calcOrderPrice()
  if (order.orderInfo.price !== 450) throw new Error(`The price is ${order.orderInfo.price}`)
}

const released = { order_sn: 'LXD0007178000000042', car_plate_number: '粤B12345', carhopper: 30, amount: 1 }
const buildTicket = () =>
  buildFixedTicketJob({ order: released, siteConfig: useProjectStore().Selected.projectConfig })

/** Milliseconds, the median of many. The clock is too coarse for a single one. */
function measure(action: () => unknown) {
  // Each of the 21 samples is the average of 10 runs; after sorting, index 10 is the middle one.
  const times = Array.from({ length: 21 }, () => {
    const start = performance.now()
    for (let i = 0; i < 10; i++) action()
    return (performance.now() - start) / 10
  })
  return times.sort((a, b) => a - b)[10]
}

// The stores are used outside a Vue app, so a Pinia must be active before the first one is asked
// for.
setActivePinia(createPinia())
// The object is complete before it is assigned, so whoever waits for `measurements` finds all
// three.
Object.assign(window, {
  measurements: {
    'select a big site': measure(selectSite),
    'price an order there': measure(priceOrder),
    'build its ticket': measure(buildTicket),
  },
})
