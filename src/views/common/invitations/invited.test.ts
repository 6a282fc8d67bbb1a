/*
 * Follows each invitation through the text in the browser, the text in the app and the resulting
 * application, which must agree on whether a place or a person is joined.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { applicationOf } from './invited'
import { confirmationText, landingText } from './invitationTexts'

const place = { projectId: '101', proTitle: '滨江新城' }

// For a truck driver `inviteRole` decides: with '1' he joins project 101 and `driverApplyProject`
// is set, without it he joins the fleet and `projectId` is empty.
test.each([
  {
    invitation: { title: '工地管理员', roleId: `${Role.siteAdmin}`, ...place },
    landing: '陈建国 正在邀请您加入滨江新城 的工地管理员 ，请您确认。',
    confirmation: '陈建国正在邀请您加入滨江新城的工地管理员，请您确认。',
    application: { projectId: '101' },
  },
  {
    invitation: { title: '泥头车司机', roleId: `${Role.driver}`, inviteRole: '1', ...place },
    landing: '陈建国 正在邀请您加入滨江新城 的泥头车司机 ，请您确认。',
    confirmation: '陈建国正在邀请您加入滨江新城的泥头车司机，请您确认。',
    application: { projectId: '101', driverApplyProject: 1 },
  },
  {
    invitation: { title: '泥头车司机', roleId: `${Role.driver}` },
    landing: '陈建国 正在邀请您加入他的车队，请您确认。',
    confirmation: '陈建国正在邀请您加入他的车队，请您确认。',
    application: { projectId: '' },
  },
  {
    invitation: { title: '挖机管理员', roleId: `${Role.diggerAdmin}` },
    landing: '陈建国 正在邀请您成为挖机管理员 ，请您确认。',
    confirmation: '陈建国正在邀请您加入他的车队，请您确认。',
    application: { projectId: '' },
  },
])('$invitation', ({ invitation, landing, confirmation, application }) => {
  const full = { ...invitation, inviteName: '陈建国', mobile: '13800000001' }
  expect(mount(landingText(full)).text()).toBe(landing)
  expect(mount(confirmationText(full)).text()).toBe(confirmation)
  // An unexpected `driverApplyProject` fails here too, since `toEqual` rejects extra keys that
  // have a value.
  expect(applicationOf(full, 99)).toEqual({
    mobile: '13800000001',
    userId: 99,
    approvalSource: 2,
    roleId: invitation.roleId,
    ...application,
  })
})
