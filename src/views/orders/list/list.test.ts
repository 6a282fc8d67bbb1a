/*
 * Checks two pure functions behind the order list: `listQuery`, which turns the page's address
 * into a request, and `listButtons`, which decides what a card offers. Both tables state just what
 * differs from a usual case, an administrator looking at a released order, and merge it over the
 * defaults. The expected requests build on each other in the same way, so a change to `period` or
 * `living` affects many rows.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { Role } from '@/utils/roles'
import { listButtons, type Viewer } from './listButtons'
import { listQuery, type Asker } from './listQuery'

const address = { start_date: '2026-03-01', end_date: '2026-03-02', car_plate_number: '粤B1' }
const period = {
  startDate: '2026-03-01',
  endDate: '2026-03-02',
  carPlateNumber: '粤B1',
  projectId: 7,
  workType: 'day',
}
const living = { ...period, isLoadingDigger: 0, status: [1, 4, 5] }
/**
 * The filter is passed on as saved, even the blank `workType`. Two ids are also sent under the
 * request's own names: `muckplaceId` as `muckPlaceId` and `carTeamId` as `car_company_id`.
 */
const saved = { startDate: '2025-01-01 08:00', workType: ' ', muckplaceId: '0', carTeamId: '5', isAssign: 0 }

// The role is decided before the saved filter, so a driver's request ignores it. The text "0" for
// `_projectId` is truthy and therefore replaces the site's id, which a number 0 would not.
test.each<[string, Partial<Asker>, Record<string, string>, object]>([
  ['an administrator', {}, {}, living],
  [
    'a whole fleet',
    {},
    { car_plate_number: '', car_company_id: '5' },
    { ...living, carPlateNumber: undefined, car_company_id: '5' },
  ],
  [
    'a shift and an excavator',
    {},
    { workType: '24', diggerId: '3', isLoadingDigger: '1' },
    { ...living, workType: '24', diggerId: '3', isLoadingDigger: '1' },
  ],
  [
    'a fleet boss, over all sites',
    { role: Role.carBoss },
    { _projectId: '0' },
    { ...period, projectId: '0', roleId: Role.carBoss, isLoadingDigger: 0 },
  ],
  [
    'the custom statistics',
    { saved },
    {},
    { ...saved, carPlateNumber: '粤B1', muckPlaceId: '0', car_company_id: '5' },
  ],
  [
    'a driver, who has no use for their filter',
    { role: Role.driver, saved },
    {},
    { ...living, roleId: Role.driver },
  ],
  ["a driver's deleted trip", { role: Role.driver }, { order_sn: 'A' }, { orderSn: 'A' }],
  [
    "a driver's trip at any site",
    { role: Role.driver, isDriverList: true },
    { order_sn: 'A' },
    { ...period, orderSn: 'A', projectId: '' },
  ],
])('the orders of %s', (_, asker, more, request) => {
  const usual = { role: Role.siteAdmin, isDriverList: false, siteId: 7, shift: 'day' }
  // `toEqual` treats an undefined field as absent, so the expected requests needn't list the
  // fields an address leaves out.
  expect(listQuery({ ...address, ...more }, { ...usual, ...asker })).toEqual(request)
})

/**
 * Age is counted between starts of days, not in hours: three days ago at 00:00:00 is 3 and still
 * allowed under a limit of 3, while yesterday at 23:59:59 is already 1 and too old for a limit of
 * 0.
 */
const left = (days: number, time: string) => ({
  finish_time: dayjs().subtract(days, 'day').format(`YYYY-MM-DD ${time}`),
})
/**
 * `isupload` 0 means waiting; with `uploaded` 0 the order may be changed and sent again. With
 * `uploaded` 1 neither is offered. An `isupload` of 3 is no longer waiting and may be sent again
 * but not changed.
 */
const held = (isupload: number, uploaded: number) => ({ index: 1, isupload, uploaded })
const boss = { role: Role.siteBoss, isAdmin: false }
const phone = { isHeld: true }

// The usual order has no `finish_time`. That doesn't matter without a limit, but under one its age
// is not a number, which fails both comparisons and withholds the button.
test.each<[string, Partial<NativeSiteOrder>, Partial<Viewer>, string]>([
  ['a release', {}, {}, 'adminTrack modify print'],
  ['a release where tracks need a permission', {}, { isTrackPermission: true }, 'modify print'],
  ['a release that was scanned', {}, { isScan: true }, 'adminTrack modify'],
  ['a truck on the site', { status: 1 }, {}, ''],
  ['a truck on the site, for its boss', { status: 1 }, boss, 'bossTrack'],
  ['a truck on the site, for the fleet', { status: 1 }, { ...boss, role: Role.carBoss }, ''],
  ['the oldest order that may be changed', left(3, '00:00:00'), { modifyDays: 3 }, 'adminTrack modify print'],
  ["yesterday's order, when only today's may", left(1, '23:59:59'), { modifyDays: 0 }, 'adminTrack print'],
  ['an order without a time, under a limit', {}, { modifyDays: 3 }, 'adminTrack print'],
  ['an order that waits on the phone', held(0, 0), phone, 'uploadAgain modifyHeld print'],
  ['the same for a driver', held(0, 0), { ...phone, role: Role.driver, isAdmin: false }, 'print'],
  ['one that is being sent again', held(0, 1), phone, 'print'],
  ['one that was deleted on the phone', held(3, 1), phone, 'uploadAgain print'],
  ['an entry on the phone', { ...held(0, 0), index: 0, status: 1, manage_out_user_id_FK: 0 }, phone, ''],
])('the buttons of %s', (_, order, viewer, names) => {
  const offered = listButtons(
    { id: 1, order_sn: 'A', car_plate_number: '粤B1', status: 4, manage_out_user_id_FK: 4, ...order },
    {
      role: Role.siteAdmin,
      isAdmin: true,
      isHeld: false,
      isScan: false,
      isLimitKnown: true,
      isTrackPermission: false,
      ...viewer,
    },
  )
  // Joins the names of the offered buttons in the order of the returned object's keys, so the
  // expected texts must keep that order.
  expect(
    Object.entries(offered)
      .flatMap(([name, isOffered]) => (isOffered ? name : []))
      .join(' '),
  ).toBe(names)
})
