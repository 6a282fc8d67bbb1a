import { expect, test } from 'vitest'
import { unlessDone } from './unlessDone'

test('after a lost answer, only the next try asks whether it is done', async () => {
  let asked = 0
  const once = unlessDone(async () => ++asked > 0)
  const lose = () => Promise.reject(new Error('Network Error'))
  const send = async () => 'sent'

  await expect(once(lose)).rejects.toThrow()
  expect(await once(send)).toBeUndefined()
  // Something else by now, as the deletion of the next order.
  expect(await once(send)).toBe('sent')
  expect(asked).toBe(1)
})
