/*
 * Finds a boss by mobile number and lists places that people can join, and creates building sites.
 * Each lookup names the role the boss must hold and the kind of place to offer, and bossWithPlaces
 * does the rest. A created site goes into world.sites, so later lookups offer it too.
 */
import { sameId } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { newId, type Site } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { serve, serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { liveDumpingSites } from '../place/world.ts'
import { liveYards } from '../yard/world.ts'

/** The boss of a role who has that number, with the places where people can join him. */
function bossWithPlaces(
  world: World,
  mobile: unknown,
  role: number,
  places: { id: number; title: string }[],
) {
  // Number and role must belong to the same person: someone with the number but without the role
  // is refused like an unknown number.
  const boss = world.people.find((one) => one.mobile === mobile && one.roles.includes(role))
  if (!boss) return refuse('该手机号不是老板，请核对后重新输入')
  const buildingproject = places.map(({ id, title }) => ({ id, title }))
  return { username: boss.username, buildingproject, show_project_switch: 0 }
}

serve({
  '/api/project/getListByOwnMobile': (world, { mobile, roleId }) =>
    bossWithPlaces(world, mobile, isRole(roleId, Role.driver) ? Role.carBoss : Role.siteBoss, world.sites),
  '/api/place/getListByOwnMobile': (world, { mobile }) =>
    bossWithPlaces(world, mobile, Role.placeBoss, liveDumpingSites(world)),

  '/api/project/createBuildingProject': (world, fields, user) => {
    const { title, lng, lat, address, province, city, area, userId } = fields
    // An unknown userId falls back to the signed-in user; with neither, the site gets no creator.
    const owner = world.people.find(({ id }) => sameId(id, userId)) ?? user
    // The first site fills in whatever isn't set below. The copy is deep, so later edits to nested
    // values of the new site don't reach the first one, and the spread comes first so that the
    // fields after it replace its values.
    const site: Site = {
      ...structuredClone(world.sites[0]),
      id: newId(),
      title,
      address,
      addressArr: [province, city, area],
      lng,
      lat,
      projectConfig: {},
      create_user: owner && { id: owner.id, username: owner.username, mobile: owner.mobile },
      create_user_id_FK: owner?.id,
    }
    world.sites.push(site)
    return { projecId: site.id }
  },
})

serveYard({
  '/api/user/getProjectListByMobile': (world, { mobile }) =>
    bossWithPlaces(world, mobile, Role.wareBoss, liveYards(world)),
})
