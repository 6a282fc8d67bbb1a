/*
 * Checks how long a released truck has to wait for the site's prices. The simulated server holds
 * its replies back until a test gives them, so that questions can overlap, fail or be answered out
 * of order. A test asks through the store, lets a chosen question be answered and then looks
 * whether pricesAwaited has resolved.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useOrderStore } from '.'

const path = '/api/price/getPriceListByMuck'
const prices = { 1: { 自倒: { 黄土: { 18: { price: 300 } } } } }

type Answer = 'tells' | 'tells none' | 'fails'
/**
 * One function per question, in the order of asking: answer[1] replies to the second one.
 */
let answer: ((how: Answer) => void)[]

/**
 * The pause lets pending promise callbacks run, so that what has not happened by then counts as
 * waiting.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 5))

/** The server answers each question for prices when the test lets it. */
beforeEach(async () => {
  // The handler holds on to this test's own list, so a late question from an earlier test cannot
  // shift the indexes of the next.
  const asked: typeof answer = (answer = [])
  const { on } = simulate({ role: Role.siteAdmin })
  on(
    path,
    () =>
      new Promise((resolve, reject) =>
        asked.push((how) => {
          if (how === 'fails') reject(new Error('Network Error'))
          else resolve({ status: 0, data: how === 'tells' ? prices : {} })
        }),
      ),
  )
  await useUserStore().GetInfo()
  open(7)
})

const open = (id: number) => useProjectStore().SET_SELECT_PROJECT({ id, title: `工地${id}` })

/**
 * Returns while the question is still open. The failure is swallowed here because some tests
 * provoke it.
 */
async function ask(projectId = 7) {
  useOrderStore()
    .AC_Site_getPriceList({ projectId })
    .catch(() => {})
  await settle()
}

/** Whether a truck that is released now has to wait for its price, also after what happens then. */
async function isAwaited(happens = () => {}) {
  // Takes the promise as it is before happens runs, like a truck that is already waiting; a
  // promise put in its place later would not count.
  const goes = vi.fn()
  void useOrderStore().pricesAwaited.then(goes)
  happens()
  await settle()
  return !goes.mock.calls.length
}

test.each<[string, Answer, unknown]>([
  ['without a copy', 'tells', undefined],
  ['without a copy', 'fails', undefined],
  ['with a copy', 'tells', { 1: {} }],
  ['with a copy', 'fails', { 1: {} }],
])('%s, the first truck waits until the server %s', async (_, how, copy) => {
  if (copy) {
    const { jsbridge } = await import('@/api/jsbridge')
    // The key has to match the one that the store builds from its prefix and the site id, or the
    // copy is not found.
    jsbridge.saveData({ key: 'PROJECT_PRICE_LIST_7', value: JSON.stringify(copy) })
  }
  await ask()
  // A copy on the phone fills in prices but does not end the wait; only a reply or a failure of
  // the server does.
  expect(await isAwaited()).toBe(true)
  answer[0](how)
  await settle()
  expect(await isAwaited()).toBe(false)
  expect(useOrderStore().orderPriceList).toEqual(how === 'tells' ? prices : (copy ?? {}))
})

// The second question starts a new wait, as the site's prices are still unknown. That wait ends
// with a reply to either question, but with failures only once both have failed.
test.each<[string, [number, Answer][], boolean]>([
  ['the newer question fails', [[1, 'fails']], true],
  ['the older question fails', [[0, 'fails']], true],
  [
    'both fail',
    [
      [0, 'fails'],
      [1, 'fails'],
    ],
    false,
  ],
  ['the older question is answered', [[0, 'tells']], false],
  ['the newer question is answered', [[1, 'tells']], false],
])('asked twice, a truck still waits after this: %s', async (_, answers, expected) => {
  await ask()
  await ask()
  const happens = () => answers.forEach(([question, how]) => answer[question](how))
  expect(await isAwaited(happens)).toBe(expected)
})

// An empty price list is an answer too: the site counts as known, and asking again starts no new
// wait. After a failure without a copy the site is still unknown, so the next truck waits again.
test.each<[string, Answer, boolean]>([
  ['once the server has told prices', 'tells', false],
  ['once it has told that there are none', 'tells none', false],
  ['after a failure without any copy', 'fails', true],
])('a later truck, %s', async (_, how, expected) => {
  await ask()
  answer[0](how)
  await settle()
  await ask()
  expect(await isAwaited()).toBe(expected)
})

test('each site has a wait of its own', async () => {
  await ask()
  answer[0]('tells')
  open(8)
  await ask(8)
  // Asking for site 8 has cleared the prices of site 7, so none are charged at the wrong site.
  expect(useOrderStore().orderPriceList).toEqual({})
  expect(await isAwaited()).toBe(true)
  open(7)
  await ask()
  // This is the late reply for site 8, while site 7 is open again. It must not end the wait of
  // site 7, which answer[2] does.
  answer[1]('tells')
  await settle()
  expect(await isAwaited()).toBe(true)
  answer[2]('tells')
  await settle()
  expect(await isAwaited()).toBe(false)
})
