/*
 * Tests whether isAtSite lets a user go on, by faking the phone's position and placing the site at
 * a chosen distance north of it. The table covers outcomes reached without a question; the last
 * test answers the dialog.
 */
import { expect, test, vi } from 'vitest'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { isAtSite } from './arrival'

/**
 * In degrees of latitude, of which one spans about 111.195 km; phone and site share longitude 114,
 * so latitude alone sets the distance.
 */
const KILOMETRE = 1 / 111.195

/** The site is so many kilometres north of the phone. */
const siteAt = (kilometres: number, flatternDistance = 0) => ({
  id: 1,
  title: '滨江新城',
  lat: String(22 + kilometres * KILOMETRE),
  lng: 114,
  projectConfig: { work: { flatternDistance } },
})

const here = { status: 0, data: { latitude: 22, longitude: 114 } }
const isWanted = () => true

test.each([
  ['at 2.0 km', siteAt(1.99), here, {}, true, ''],
  ['far away, but at work already', siteAt(30), here, { projectId: 1 }, true, ''],
  ['without a position', siteAt(30), { status: 2 }, {}, true, ''],
  ['without the permission', siteAt(0), { status: 1 }, {}, false, '请开启定位和网络！'],
  ['too far for this site', siteAt(2.1, 1), here, {}, false, '请前往该工地所在地上班！'],
])('%s', async (_, site, position, working, isAllowed, message) => {
  const { on, calls } = simulate({ role: Role.siteAdmin })
  on('GetLocation', () => position)
  useUserStore().TO_WORK(working)
  expect(await isAtSite(site, isWanted)).toBe(isAllowed)
  expect(document.body.textContent).toContain(message)
  // The spoken warning belongs to the question, so none of these cases may trigger it.
  expect(calls('speak')).toEqual([])
})

test('at 2.1 km the user is asked whether the site is the right one', async () => {
  const { on, calls } = simulate({ role: Role.siteAdmin })
  on('GetLocation', () => here)
  const decision = isAtSite(siteAt(2.1), isWanted)
  // The click throws until the dialog is there, and waitFor then tries again.
  await vi.waitFor(() => document.querySelector<HTMLElement>('.van-dialog__confirm')!.click())
  expect(await decision).toBe(true)
  expect(calls('speak')).toMatchObject([{ params: { speakContent: '您似乎进错工地' } }])
  expect(useProjectStore().deviant).toBeCloseTo(2.1)
})
