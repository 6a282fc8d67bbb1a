/*
 * Checks what `useSavedChoice` shows after a failed save: a refusal makes it read the server's
 * value again, while a lost connection leaves the value of the first read.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { useSavedChoice } from './useSavedChoice'

enableAutoUnmount(afterEach)

test.each([
  ['refuses it', "the server's", { status: -1, errmsg: '无权限' }],
  ["doesn't answer", 'the one before', new Error('Network Error')],
])('when the server %s, the choice shown is %s', async (_, outcome, failure) => {
  let stored = 'the one before'
  let choice!: ReturnType<typeof useSavedChoice<string>>
  const write = () => Promise.reject(failure)
  mount({ setup: () => void (choice = useSavedChoice(async () => stored, write)), render: () => null })
  await flushPromises()
  // Changes after the first read, so seeing this value proves a second one.
  stored = "the server's"
  await choice.save("the user's")
  await flushPromises()
  expect([choice.shown.value, choice.answer.state.value]).toEqual([outcome, 'ready'])
})
