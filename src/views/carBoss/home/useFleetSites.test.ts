/*
 * Tests the paging of `useFleetSites` against a simulated server whose page record each test
 * shapes. One test reads the list's state after a single page; the other drives overlapping and
 * failing loads and reads the sites from the project store.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { useFleetSites } from './useFleetSites'

/** A server whose every page is one site, with the page's number as its id. */
async function home(pageRecord: (page: number) => object) {
  const { on } = simulate({ role: Role.carBoss })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.carBoss)
  on('/api/project/list', (params) => {
    const { page } = params as { page: number }
    // `pageRecord` is spread last, so a case can replace the single site, as the one with empty
    // `data` does.
    return { status: 0, data: { current_page: page, data: [{ id: page, title: '' }], ...pageRecord(page) } }
  })
  let list!: ReturnType<typeof useFleetSites>
  // Runs inside a component's setup because the composable registers `onDeactivated`, which needs
  // a component instance.
  mount({ setup: () => void (list = useFleetSites()), render: () => null })
  return list
}

// The list goes on while `to` is below `total`, as 1 of 2. It ends at '2' of 2, without a `to`, or
// on a page without rows.
test.each([
  [{ to: 1, total: 2 }, 'idle'],
  [{ to: '2', total: 2 }, 'finished'],
  [{ total: 2 }, 'finished'],
  [{ to: 1, total: 2, data: [] }, 'finished'],
])('after the page %j the list is %s', async (record, state) => {
  const { sites } = await home(() => record)
  await sites.reload()
  expect(sites.state.value).toBe(state)
})

test('two first pages at once are followed by the second, and a failed page is asked for again', async () => {
  let isDown = false
  const { sites } = await home((page) => {
    if (isDown) throw new Error('Network Error')
    return { to: page, total: 9 }
  })
  await Promise.all([sites.reload(), sites.reload()])
  isDown = true
  // The failure comes before the page number moves on, so the next call asks for page 2 again and
  // not for page 3.
  expect(await sites.loadNext()).toBe(false)
  isDown = false
  await sites.loadNext()
  expect(useProjectStore().carBossList.map(({ id }) => id)).toEqual([1, 2])
})
