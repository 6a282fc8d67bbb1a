/*
 * Mounts the scan composable in a bare component and checks which step each confirmation dialog is
 * offered.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { useTruckScan } from './useTruckScan'

test('a new scan begins with the registration, another try keeps the choice', async () => {
  simulate({ role: Role.wareAdmin })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const offered: string[] = []
  let scan!: ReturnType<typeof useTruckScan>
  async function supplement() {
    offered.push(scan.step.value)
    scan.step.value = 'second'
    // The first answer asks for a rescan. That runs scan again without the reset in shakeScan, so
    // the second offer still sees 'second'.
    return offered.length === 1 ? { rescan: true as const } : { plate: '粤B00000' }
  }
  mount(
    { setup: () => void (scan = useTruckScan(supplement)), render: () => null },
    { global: { plugins: [router] } },
  )

  scan.shakeScan('in')
  await vi.waitFor(() => expect(document.body.textContent).toContain('未找到粤B00000'))
  // The next tap has to fall after the pause of 2000 ms, or it would only change the direction.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 2000)
  scan.shakeScan('in')
  await vi.waitFor(() => expect(offered).toEqual(['first', 'second', 'first']))
})
