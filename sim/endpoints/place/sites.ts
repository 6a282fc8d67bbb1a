import dayjs from 'dayjs'
import type { PlaceDraft, PlaceProject } from '@/api/endpoints/place'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { changeRequest } from '../../data/approvals.ts'
import { newDumpingSite, type DumpingSite } from '../../data/dumpingSites.ts'
import { contactOf } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { approvalsOf, decideChange } from '../account/approvals.ts'
import { dumpingSiteOf, dumpingSitesOf, isWithin, liveDumpingSites, usedTickets } from './world.ts'

const bossOf = (world: World, { boss }: DumpingSite) => world.people.find(({ id }) => id === boss)!

const isToday = (time?: string) => dayjs().isSame(time, 'day')

/** What the editor changes. */
function valuesOf({
  title = '',
  address,
  lng,
  lat,
  dumper_company,
  dumper_company_id_FK,
  ...more
}: PlaceDraft) {
  const city_path = more.BigAddress ?? more.city_path
  return { title, city_path, address, lng, lat, dumper_company, dumper_company_id_FK }
}

function asRequested(site: PlaceDraft) {
  const { city_path, ...values } = valuesOf(site)
  return { ...values, area: city_path, cityPath: city_path }
}

function rowOf(world: World, site: DumpingSite): PlaceProject {
  const used = usedTickets(site)
  const today = used.filter(({ used_time }) => isToday(used_time))
  return {
    ...valuesOf(site),
    id: site.id,
    create_user: contactOf(bossOf(world, site)),
    config: site.config,
    print_setting: site.print_setting,
    todayCount: today.length,
    trvCount: today.filter(({ order_sn }) => order_sn).length,
    allCount: used.length,
    startTime: today.at(-1)?.used_time,
    today_one_order_related: Number(site.unloadings.some(({ create_time }) => isToday(create_time))),
  }
}

const setDeletion = (world: World, id: Id, time?: string) =>
  void (dumpingSiteOf(world, id).delete_time = time)

serve({
  /** A boss has his own; an administrator works for them all. */
  '/api/place/list': (world, { userId, roleId }) =>
    liveDumpingSites(world)
      .filter(({ boss }) => isRole(roleId, Role.placeAdmin) || sameId(boss, userId))
      .map((site) => rowOf(world, site)),
  '/api/count/muckplaceCalendarOrderCount': (world, { muckplace_id, ...days }) => {
    const site = dumpingSiteOf(world, muckplace_id)
    const times = [
      ...usedTickets(site).map((one) => one.used_time),
      ...site.unloadings.map((one) => one.create_time),
    ]
    const dates = times.filter((time) => isWithin(time, days)).map((time) => time!.slice(0, 10))
    return [...new Set(dates)].map((date) => ({
      date,
      orderAmount: dates.filter((one) => one === date).length,
    }))
  },

  '/api/ticket/getUserAccess': (_world, _fields, user) => ({
    isWhite: !!user?.roles.includes(Role.placeBoss),
  }),
  '/api/place/add': (world, fields) => {
    if (liveDumpingSites(world).some(({ title }) => title === fields.title))
      return refuse('该渣土场名称已存在')
    dumpingSitesOf(world).push(newDumpingSite('', { ...valuesOf(fields), boss: Number(fields.userId) }))
  },
  '/api/place/edit': (world, fields) =>
    void Object.assign(dumpingSiteOf(world, fields.muckPlaceId), valuesOf(fields)),
  '/api/muckplace/managerModifyMuckplaceProject': (world, fields, user) => {
    const site = dumpingSiteOf(world, fields.projectId)
    const about = { muck_place_project: { id: site.id, title: site.title } }
    approvalsOf(world).changes.unshift(
      changeRequest(user!, bossOf(world, site), [asRequested(site), asRequested(fields)], about),
    )
  },
  '/api/muckplace/auditModifyMuckPlace': (world, decision) => {
    decideChange(world, decision)
    if (!is(decision.status, 2)) return
    const { projectId, lon: lng, cityPath: city_path, manageCompany: dumper_company } = decision
    const values = valuesOf({ ...decision, lng, city_path, dumper_company })
    Object.assign(dumpingSiteOf(world, projectId), values)
  },

  '/api/place/delete': (world, { muckPlaceId }) => setDeletion(world, muckPlaceId, timeText()),
  '/api/place/deleteList': (world, { userId }) =>
    dumpingSitesOf(world)
      .filter(({ boss, delete_time }) => delete_time && sameId(boss, userId))
      .map(({ id, title, delete_time }) => ({ list: [{ id, title, delete_time }] })),
  '/api/place/batchDelete': (world, { muckPlaceIds }) => {
    for (const id of muckPlaceIds.split(',')) setDeletion(world, id)
  },

  '/api/place/getConfig': (world, { placeId }) => dumpingSiteOf(world, placeId).config,
  '/api/place/setConfig': (world, { placeId, config }) =>
    void (dumpingSiteOf(world, placeId).config = config),

  '/api/unloadingPlace/getList': (world, { muck_place_id }) => dumpingSiteOf(world, muck_place_id).areas,
  '/api/unloadingPlace/create': (world, { muck_place_id, place_name }) => {
    const { areas } = dumpingSiteOf(world, muck_place_id)
    if (areas.some((area) => area.place_name === place_name)) return refuse('该卸土区域已存在')
    areas.push({ id: newId(), place_name })
  },
  '/api/unloadingPlace/delete': (world, { muck_place_id, id }) => {
    const site = dumpingSiteOf(world, muck_place_id)
    site.areas = site.areas.filter((area) => !sameId(area.id, id))
  },
})
