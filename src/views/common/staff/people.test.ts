/*
 * Checks what is derived from a staff record or group: the invitation link, the query of a
 * person's page, the sites of an administrator, and in whose name an excavator administrator acts.
 * Invitations are tested as a round trip, written by invitationTo and read back by readInvitation,
 * so both sides have to agree on the encoding. The stores are filled anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { parseQuery } from 'vue-router'
import { usePlaceStore } from '@/store/place'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareAdminStore } from '@/store/wareAdmin'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { readInvitation } from '../invitations/invitation'
import { staffKinds } from './kinds'
import { invitationTo, memberQuery, sitesOf } from './people'

beforeEach(() => {
  simulate()
  // The space, ampersand and percent sign in the title, like the accent in the user's name, would
  // break a link that is not properly escaped.
  const place = { id: 101, title: '滨江新城 A&B 100%', create_user: { id: 1, mobile: '13800000001' } }
  Object.assign(useUserStore().info, { id: 5, name: 'José 陈', mobile: '13800000005' })
  Object.assign(useProjectStore().Selected, place)
  usePlaceStore().project = place
  // The two ids differ on purpose: the invitation to a yard has to carry 101, the id, and not 7.
  useWareAdminStore().project = { ...place, project_id_FK: 7 }
})

/**
 * Numbers come back from a link as strings. The mobile is that of the site's creator, ending in
 * 01; the inviter's own ends in 05.
 */
const site = { projectId: '101', proTitle: '滨江新城 A&B 100%', mobile: '13800000001' }
const own = { mobile: '13800000005' }

// Where site and own are both spread, the later one wins: an excavator boss invited to a site gets
// the site's id and title but the inviter's mobile. Only the truck driver of a site carries
// inviteRole.
test.each([
  [
    Role.siteBoss,
    '工地管理员',
    '加入滨江新城 A&B 100%的工地管理员',
    { roleId: `${Role.siteAdmin}`, ...site },
  ],
  [
    Role.siteBoss,
    '泥头车司机',
    '加入滨江新城 A&B 100%的泥头车司机',
    { roleId: `${Role.driver}`, ...site, inviteRole: '1' },
  ],
  [Role.siteBoss, '挖机老板', '成为挖机老板', { roleId: `${Role.diggerBoss}`, ...site, ...own }],
  [Role.carBoss, '泥头车司机', '加入车队', { roleId: `${Role.driver}`, ...own }],
  [
    Role.placeBoss,
    '渣土场管理员',
    '加入滨江新城 A&B 100%的渣土场管理员',
    { roleId: `${Role.placeAdmin}`, ...site },
  ],
  [
    Role.wareBoss,
    '料场管理员',
    '加入滨江新城 A&B 100%的料场管理员',
    { roleId: `${Role.wareAdmin}`, ...site },
  ],
  [Role.diggerAdmin, '挖机司机', '成为挖机司机', { roleId: `${Role.diggerDriver}`, ...own }],
])('role %i invites a %s', (role, topName, offer, fields) => {
  const kind = staffKinds[role].find((one) => one.topName === topName)!
  const { title, target_url } = invitationTo(kind)
  expect(title).toBe(`José 陈邀请您${offer}`)
  // The link holds %u sequences, which parseQuery cannot decode. It warns and leaves such text as
  // it is, for readInvitation to decode.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const query = parseQuery(target_url.split('?')[1]) as Record<string, string>
  expect(readInvitation(query)).toEqual({ title: topName, inviteName: 'José 陈', ...fields })
})

// Each of the two characters becomes %u with its four hex digits, as the old escape function
// writes it, and not percent-encoded UTF-8.
test('links keep the encoding that older apps read', () => {
  useProjectStore().Selected.title = '工地'
  expect(invitationTo(staffKinds[1][0]).target_url).toContain('&proTitle=%u5DE5%u5730&')
})

const li = { id: 21, username: '李四', mobile: '13800000021' }

// In most rows 3021 is the id of the record and 21 that of the user. Excavator staff keep both,
// the others only the user's; a record without a nested user or user_id, as in the fourth row, is
// itself the user.
test.each([
  [Role.carBoss, { id: 3021, driver_user: li }, { id: 21 }],
  [Role.siteAdmin, { id: 3021, captain_user: li }, { id: 21 }],
  [Role.oilBoss, { ...li, id: 3021, user_id: 21 }, { id: 21 }],
  [Role.placeBoss, li, { id: 21 }],
  [Role.diggerBoss, { id: 3021, driver: li, digger_user_id: 21 }, { id: 3021, diggeruserid: 21 }],
])('the page of a person from the list of role %i knows who it is', (role, record, ids) => {
  const { username, mobile } = li
  expect(memberQuery(staffKinds[role][0], record)).toMatchObject({ username, mobile, ...ids })
})

// Several sites are joined by semicolons. An empty list falls back to the single project, and with
// neither a dash stands for both name and id.
test.each([
  [{ projects: [{ title: 'A' }, { title: 'B' }], project_ids: '7,12' }, 'A;B', '7,12'],
  [{ projects: [], project: { id: 7, title: 'A' } }, 'A', 7],
  [{ project: null }, '-', '-'],
])('the sites of %j', (record, projectName, projectId) => {
  expect(sitesOf({ id: 1, ...record })).toEqual({ projectName, projectId })
})

test('an excavator administrator acts for his boss, and is not his own staff', async () => {
  const { calls } = simulate({ role: Role.diggerAdmin })
  Object.assign(useUserStore().info, { id: 14, selectedRole: Role.diggerAdmin })
  const administrators = staffKinds[14][1]
  // Empty because the only administrator so far is the user himself. After the addition exactly
  // one is left, the new one.
  expect(await administrators.find({ keyword: '', workType: '' })).toEqual({ data: [] })
  await administrators.add({ mobile: '13900002222', name: '曾国强' })
  expect(await administrators.find({ keyword: '', workType: '' })).toMatchObject({ data: [{ driver: {} }] })
  expect(calls('/diggerapi/digger/addDriverRole')[0].params).toMatchObject({
    userId: 13,
    roleId: Role.diggerBoss,
    type: 14,
  })
})
