/*
 * Runs `findFleet` for one truck against a simulated server and checks which fleet ends up in the
 * order. Each case starts with the fleet 旧车队 already filled in, which the site doesn't have, so
 * the result shows whether it was replaced, dropped or kept.
 */
import { expect, test } from 'vitest'
import { gateFamily } from '@/composables/gate/useGateFamily'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { findFleet } from './findFleet'

interface Case {
  /** The fleet to which the site's boss has bound the truck. */
  bound?: string
  /** The fleet of the truck's owner. */
  owners?: string
  /**
   * The fleet in the form was picked by the guard rather than remembered, and a lookup must not
   * replace it.
   */
  isChosen?: boolean
}

test.each<[string, Case, string]>([
  ['bound to a fleet of the site', { bound: '顺通运输', owners: '金龙物流' }, '顺通运输'],
  ['bound to one that the site lacks', { bound: '新丰车队', owners: '金龙物流' }, '新丰车队'],
  ['bound to none', { owners: '金龙物流' }, '金龙物流'],
  ['its owner has a fleet elsewhere', { owners: '外地车队' }, ''],
  ['nobody knows it, and the last one is gone', {}, ''],
  ['the user was faster', { bound: '顺通运输', isChosen: true }, '旧车队'],
])('the fleet of a truck: %s', async (_name, { bound, owners, isChosen }, expected) => {
  const { world, on } = simulate({ role: Role.siteAdmin })
  const [site] = world.sites
  // A fleet that the site lacks gets id 9. As the owner's fleet it is filled in first and then
  // dropped again, because its id isn't in the site's list.
  const fleetNamed = (title: string) => site.fleets.find((fleet) => fleet.title === title) ?? { id: 9, title }
  const reply = (data: unknown) => () => ({ status: 0, data })
  // Without a binding the list is empty, so the search goes on to the truck's owner.
  on('/api/car/getCarHopper', reply(bound ? [{ team: bound }] : []))
  on('/api/carteam/getCarNumberInfo', reply({ captainUser: owners && { car_company: fleetNamed(owners) } }))

  const project = useProjectStore()
  const order = useOrderStore()
  project.SET_SELECT_PROJECT({ ...site, projectConfig: { in_out: { auto_related_captain: 1 } } })
  project.MU_set_motorcadeList({ car_company: [...site.fleets], car_group: [] })
  order.setOrderInfoByScan({ plateNumber: '粤BD12345' })
  // The source decides the outcome: the remembered fleet gives way to a lookup, the guard's own
  // choice doesn't.
  order.MU_set_car_company({ id: 7, title: '旧车队' }, isChosen ? 'guard' : 'memory')

  await findFleet(gateFamily('/siteAdmin/scanOut'))
  expect(order.orderInfo.carCompanyTitle).toBe(expected)
})
