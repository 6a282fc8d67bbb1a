import { expect, test } from 'vitest'
import { simulate } from '../../sim/testPlatform'
import { installCallbacks } from './callbacks'
import { fetchRoleWork, withRoleWork } from './withRoleWork'
import { makeRouter } from './router'

test('a hidden scan is never taken into a form that was opened while the role work was on its way', async () => {
  const { calls } = simulate()
  installCallbacks(makeRouter())
  const showAt = (path: string) => {
    window.location.hash = path
    window.dispatchEvent(new Event('pageshow'))
  }

  showAt('/siteAdmin/home')
  showAt('/siteAdmin/scanOut')
  void fetchRoleWork()
  await new Promise(withRoleWork)
  expect(calls('getData')).toMatchObject([{ params: { key: 'ios_plate' } }])
})
