/*
 * Mounts the overview card with the site boss's figures against a simulated server, and checks the
 * period it asks for and the figures it shows. The last test goes to the stores directly, for a
 * reply that arrives after the role has changed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import HomeMyData from '@/components/home/overview/HomeMyData.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { siteOverview } from './siteOverview'

/**
 * Returns the first query the server received and the texts of the figures, so a test can look at
 * either side.
 */
async function show(data: object | null) {
  const { on } = simulate({ role: Role.siteBoss })
  useUserStore().info.selectedRole = Role.siteBoss
  const answer = vi.fn((_query: unknown) => ({ status: 0, data }))
  on('/api/count/bossOrderCount', answer)
  const card = mount(HomeMyData, { props: { overview: siteOverview } })
  await card.vm.reload()
  await flushPromises()
  return { query: answer.mock.calls[0][0], figures: card.findAll('dd').map((figure) => figure.text()) }
}

// The clock stands on a Wednesday, and the week runs from Monday to Sunday. Without a stored
// period it is today around the clock; a night shift ends on the following day and is sent as bare
// dates.
test.each([
  [null, '24', '2024-04-03 00:00:00', '2024-04-03 23:59:59'],
  [{ selectWorkItem: '24小时', selectDateItem: '本周' }, '24', '2024-04-01 00:00:00', '2024-04-07 23:59:59'],
  [{ selectWorkItem: '晚班', selectTime: '2024-03-31' }, 'night', '2024-03-31', '2024-04-01'],
])('the stored period %j is asked for', async (stored, workType, startTime, endTime) => {
  vi.setSystemTime('2024-04-03T12:00')
  localStorage.setItem('siteBoss_dateSelect', JSON.stringify(stored))
  expect((await show({})).query).toMatchObject({ workType, startTime, endTime, roleId: Role.siteBoss })
  vi.useRealTimers()
})

// The fourth figure is calculated: 12 less 5 gives 7, although the total comes as text. Without
// data all four are zero.
test.each([
  [{ project_total: 3, total: '12', assign: 5 }, ['3', '12', '5', '7']],
  [null, ['0', '0', '0', '0']],
])('the reply %j shows %j', async (data, figures) => {
  expect((await show(data)).figures).toEqual(figures)
})

test("a boss's sites that come after a change of role leave the administrator's alone", async () => {
  const { hold } = simulate({ role: Role.siteBoss })
  const [user, project] = [useUserStore(), useProjectStore()]
  user.info.selectedRole = Role.siteBoss
  await user.GetInfo()
  // The reply is held back until `answer` is called, so the role changes while the request is
  // under way.
  const answer = hold('/api/project/list')
  const loaded = project.getProjectList_Boss({ isPage: 1, page: 1 })
  user.info.selectedRole = Role.siteAdmin
  project.SET_PROJECT_LIST([{ id: 7, title: '门岗' }], { isStoredCopy: true })
  answer()
  await loaded
  // The one site set for the administrator is still there, and the boss's late list has been
  // stored in neither place.
  expect([project.list.length, project.carBossList.length]).toEqual([1, 0])
})
