/*
 * Drives `useBossLookup` with answers that each test releases by hand, to check which boss and
 * state show while numbers change, answers come late or the network fails.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { ApiReply } from '@/api/request'
import { useBossLookup } from './useBossLookup'

type Answer = ApiReply<{ username: string } | null>

/** A lookup whose answers come when the test says so. */
function lookUp() {
  // By number; asking for the same number again replaces the earlier entry.
  const answers: Record<string, { resolve(answer: Answer): void; reject(failure: unknown): void }> = {}
  const find = vi.fn(
    (mobile: string) => new Promise<Answer>((resolve, reject) => (answers[mobile] = { resolve, reject })),
  )
  let lookup!: ReturnType<typeof useBossLookup<{ username: string }>>
  // The composable registers a lifecycle hook, so it has to run in the setup of a component.
  mount({ setup: () => ((lookup = useBossLookup(find)), () => null) })
  return { ...lookup, find, answers }
}

const found = (username: string) => ({ status: 0, data: { username } })

test('the page never shows one boss under the number of another', async () => {
  const { mobile, boss, state, answers } = lookUp()
  mobile.value = '13800000001'
  // The watcher is synchronous, so both numbers are asked for at once and both answers can be
  // released below, the outdated one first.
  mobile.value = '13800000002'
  answers['13800000001'].resolve(found('陈建国'))
  await flushPromises()
  expect([boss.value, state.value]).toEqual([null, 'searching'])

  answers['13800000002'].resolve(found('黄志强'))
  await flushPromises()
  expect([boss.value?.username, state.value]).toEqual(['黄志强', 'found'])

  mobile.value = '13800000003'
  expect([boss.value, state.value]).toEqual([null, 'searching'])
  // A status other than 0 is an answer, hence 'missing'; the rejection with an `Error` in the next
  // test gives 'failed'.
  answers['13800000003'].resolve({ status: -1, errmsg: '没有该老板', data: null })
  await flushPromises()
  expect([boss.value, state.value]).toEqual([null, 'missing'])
})

test('only whole numbers are looked up, and again after a lost network', async () => {
  const { mobile, state, search, find, answers } = lookUp()
  mobile.value = '1380000000'
  expect(find).not.toHaveBeenCalled()

  mobile.value = '13800000001'
  answers['13800000001'].reject(new Error('Network Error'))
  await flushPromises()
  expect(state.value).toBe('failed')

  // Not awaited, as it can't finish before the answer is released on the next line.
  void search()
  answers['13800000001'].resolve(found('陈建国'))
  await flushPromises()
  expect(state.value).toBe('found')

  // One digit too many makes the number invalid, and the boss found before no longer counts.
  mobile.value = '138000000012'
  expect(state.value).toBe('idle')
})
