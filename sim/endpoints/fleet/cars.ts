import { sameId, type Id } from '../../../src/utils/loose.ts'
import { carGroupsOf, fleetPlates } from '../../data/fleet.ts'
import { newId } from '../../data/sites.ts'
import { pageOf, refuse, Reply } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { perWorld, type World } from '../../world.ts'
import { truckAtWork } from '../account/staffLists.ts'

const companyOf = perWorld(() => ({ car_company: '深圳市志强土石方运输有限公司' }))

/** Trucks that other bosses have added. */
const taken: Record<string, object> = {
  粤B88888: { status: -7, errmsg: '车牌已被添加', data: { username: '冯军', mobile: '13800000024' } },
  粤B99999: { status: -5, errmsg: '车牌已被多人添加' },
}

const done = (errmsg: string) => new Reply({ errmsg })

function groupOf(world: World, id?: Id) {
  const group = carGroupsOf(world).find((one) => sameId(one.id, id))
  if (!group) throw refuse('车组不存在')
  return group
}

const carsOf = (world: World, groupId: Id) =>
  carGroupsOf(world)
    .filter(({ id }) => !groupId || sameId(id, groupId))
    .flatMap(({ plates, ...group }) =>
      plates.map((plate) => ({
        id: plate,
        car_plate_number: plate,
        car_group_id_FK: group.id,
        group_related: group,
      })),
    )

function saveGroup(world: World, car_group_name: string, id?: Id) {
  const groups = carGroupsOf(world)
  if (groups.some((group) => group.car_group_name === car_group_name)) return refuse('车组名称已存在', -3)
  if (id) Object.assign(groupOf(world, id), { car_group_name })
  else groups.push({ id: newId(), car_group_name, plates: [] })
  return done(id ? '修改成功' : '添加成功')
}

function addCar(world: World, plate: string, groupId: Id) {
  if (taken[plate]) return new Reply(taken[plate])
  if (fleetPlates(world).includes(plate)) return refuse('该车牌已存在')
  groupOf(world, groupId).plates.unshift(plate)
  return done('添加成功')
}

function removeCar(world: World, plate: string) {
  for (const group of carGroupsOf(world)) group.plates = group.plates.filter((other) => other !== plate)
}

function moveCar(world: World, plate: string, groupId: Id) {
  const target = groupOf(world, groupId)
  removeCar(world, plate)
  target.plates.unshift(plate)
  return done('移动成功')
}

function saveCompany(world: World, { name }: { name: string }) {
  if (!name) return refuse('公司名称不能为空')
  companyOf(world).car_company = name
  return done('保存成功')
}

/** Who is at the wheel of these trucks. */
const workWith = (world: World, plates: string[]) =>
  world.people.flatMap((driver) => {
    const plate = truckAtWork(world, driver)?.plate ?? ''
    return plates.includes(plate)
      ? [{ user: { username: driver.username }, car: { car_plate_number: plate } }]
      : []
  })

const atWork = <Work>(data: Work) => new Reply({ status: -2, errmsg: '司机正在驾驶', data })

// The boss's own fleet.
serve({
  '/truckapi/truck/getCarGroup': (world) =>
    new Reply({
      data: carGroupsOf(world).map(({ plates, ...group }) => ({ ...group, cars_count: plates.length })),
      carCompany: companyOf(world),
    }),
  '/truckapi/truck/getCarBossCarPlateNumber': (world, fields) => carsOf(world, fields.car_group_id_Fk),
  '/truckapi/truck/addCarGroup': (world, fields) =>
    saveGroup(world, fields.car_group_name, fields.car_group_id_FK),
  '/truckapi/truck/addCar': (world, fields) => addCar(world, fields.car_plate_number, fields.car_group_id_FK),
  '/truckapi/truck/moveCar': (world, fields) =>
    moveCar(world, fields.car_plate_number, fields.new_car_group_id_FK),
  '/truckapi/truck/saveCarCompany': saveCompany,

  '/truckapi/truck/carWorkStatus': (world, { plateNumber }) => {
    const [work] = workWith(world, [plateNumber])
    return work && atWork(work)
  },
  '/truckapi/truck/carGroupWorkStatus': (world, { carGroupId }) => {
    const work = workWith(world, groupOf(world, carGroupId).plates)
    return work.length ? atWork(work) : null
  },
  '/truckapi/truck/deleteCarNew': (world, { car_plate_number }) => removeCar(world, car_plate_number),
  '/truckapi/truck/deleteCarGroupNew': (world, { carGroupId }) => {
    const groups = carGroupsOf(world)
    groups.splice(groups.indexOf(groupOf(world, carGroupId)), 1)
  },
})

// His team at a site: the same trucks, as he takes all of them everywhere.
serve({
  '/api/carteam/carGroupList': (world) => {
    const groups = carGroupsOf(world)
    return {
      ...companyOf(world),
      car_count: fleetPlates(world).length,
      group_count: groups.length,
      data: groups.map(({ id, car_group_name, plates }) => ({
        text: car_group_name,
        value: id,
        cars_count: plates.length,
      })),
    }
  },
  '/api/carteam/carList': (world, { group_id, page, page_size }) =>
    pageOf(carsOf(world, group_id), { page, pageSize: page_size }),
  '/api/carteam/addCarGroup': (world, { group_name }) => saveGroup(world, group_name),
  '/api/carteam/editCarGroup': (world, { group_name, group_id }) => saveGroup(world, group_name, group_id),
  '/api/carteam/addCar': (world, { car_plate_number, group_id }) => addCar(world, car_plate_number, group_id),
  '/api/carteam/moveCar': (world, { car_plate_number, group_id }) =>
    moveCar(world, car_plate_number, group_id),
  '/api/carteam/saveCarCompany': saveCompany,
})
