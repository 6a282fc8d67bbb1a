import { sameId, type Id } from '../../../src/utils/loose.ts'
import { driversOf, endedByMode } from '../../data/attendance.ts'
import { extraTripsOf, fleetWorkOf } from '../../data/fleet.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { perWorld, type World } from '../../world.ts'
import { sentHome, truckAtWork } from '../account/staffLists.ts'

const [HEAD, END] = [1, 2]

/** Where supplementary trips begin and end. */
const placesOf = perWorld(() => [
  { id: 1, type: HEAD, title: '滨江新城', status: 1 },
  { id: 2, type: HEAD, title: '前海湾基坑', status: 1 },
  { id: 3, type: HEAD, title: '蛇口旧改', status: -1 },
  { id: 4, type: END, title: '盐田码头', status: 1 },
  { id: 5, type: END, title: '东湖渣土场', status: 1 },
  { id: 6, type: END, title: '宝安填海区', status: 1 },
  { id: 7, type: END, title: '部九窝受纳场', status: -1 },
])

function placeOf(world: World, id: Id) {
  const found = placesOf(world).find((place) => sameId(place.id, id))
  if (!found) throw refuse('泥头或泥尾不存在')
  return found
}

function listsOf(world: World, type: number) {
  const having = (status: number) =>
    placesOf(world)
      .filter((place) => place.type === type && place.status === status)
      .map(({ id, title }) => ({ id, title }))
  return { on: having(1), off: having(-1) }
}

const atWork = (world: World) => driversOf(world).filter((driver) => truckAtWork(world, driver))

serve({
  '/api/driver/captainWorkConfig': (world) => ({
    ...fleetWorkOf(world),
    head: listsOf(world, HEAD),
    end: listsOf(world, END),
  }),
  '/api/driver/updateCaptainWorkConfig'(world, { is_photo, config }) {
    const switches = fleetWorkOf(world)
    if (!sameId(is_photo, switches.is_photo))
      for (const driver of atWork(world)) {
        sentHome.add(driver)
        endedByMode.add(driver)
      }
    Object.assign(switches, { is_photo: Number(is_photo), config })
  },
  '/api/driver/workerNum': (world) => atWork(world).length,

  '/api/driver/addLoadingType'(world, { type, title }) {
    const places = placesOf(world)
    if (places.some((place) => place.type === type && place.title === title)) throw refuse('该名称已存在')
    places.push({ id: newId(), type, title, status: 1 })
  },
  '/api/driver/changeLoadingType'(world, { id, status }) {
    placeOf(world, id).status = status
  },

  '/api/driver/overLoading'(world, fields) {
    const { carPlateNumber: plate, driverHead, driverEnd, loadingTime: time, userId: driverId } = fields
    const { loadingAddr: loading_addr, price, mileage, remark, img } = fields
    const [head, end] = [driverHead, driverEnd].map((id) => placeOf(world, id).title)
    extraTripsOf(world).unshift({
      plate,
      head,
      end,
      time,
      driverId,
      details: { loading_addr, price, mileage, remark, img },
    })
  },
})
