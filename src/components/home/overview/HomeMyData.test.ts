/*
 * Mounts the card of counts against a simulated server that echoes the requested shift as the
 * total, so the figure on screen tells which request it came from. One shift is answered late and
 * one fails, to show that a stale or missing answer never leaves a wrong figure.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import HomeMyData from './HomeMyData.vue'
import { ownReleases } from './ownReleases'

test('the figures belong to the chosen period, or are not there', async () => {
  const { on } = simulate({ role: Role.siteAdmin })
  await useUserStore().GetInfo()
  let answerNight = () => {}
  on('/api/count/myOrderCount', async (query) => {
    const { workType } = query as { workType: string }
    if (workType === 'night') await new Promise<void>((resolve) => (answerNight = resolve))
    if (workType === 'all') throw new Error('Network Error')
    return { status: 0, data: { total: workType } }
  })
  const panel = mount(HomeMyData, { props: { overview: ownReleases } })
  const total = () => panel.find('dd').text()
  const choose = async (shift: string) => {
    const counted = panel.vm
      .getMyOrderCount({ start: '2026-03-02', end: '2026-03-02', shift })
      .catch(() => {})
    await flushPromises()
    return counted
  }

  await choose('白班')
  expect(total()).toBe('day')
  // Not awaited, because this request stays open until `answerNight` is called, which happens
  // after the next choice has been answered.
  void choose('晚班')
  await flushPromises()
  expect(total()).toBe('-')
  await choose('白班')
  answerNight()
  await flushPromises()
  expect(total()).toBe('day')
  await choose('白晚班')
  expect(total()).toBe('-')
})
