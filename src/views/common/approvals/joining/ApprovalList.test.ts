/*
 * Mounts the list with a single application and checks where an answer is sent, what the parent is
 * told and which words remain on the card. The function show prepares the role and the switch
 * before mounting, then gives the tests a way to press buttons and the site questions emitted so
 * far. Replies are registered afterwards, before the first press that needs them.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { JoinApplication } from '@/api/endpoints/common'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import ApprovalList from './ApprovalList.vue'

/**
 * It has no place object, so placeOf gives undefined and the boss can be asked to choose sites.
 */
const withoutSite: JoinApplication = { id: 7, status: 0, userrole_id_FK: Role.carBoss, project_id_FK: 0 }
const withSite: JoinApplication = { ...withoutSite, building_project: { id: 101, title: '滨江新城' } }
const hasSelect = [
  { id: 101, title: '滨江新城' },
  { id: 102, title: '前海湾' },
]

async function show(application: JoinApplication, roleId: number, show_project_switch?: string) {
  const platform = simulate({ role: roleId })
  const user = useUserStore()
  user.config = { show_project_switch }
  await user.SetSelectRole(roleId)
  const questions: unknown[] = []
  const onShowList = (question: unknown) => questions.push(question)
  const list = mount(ApprovalList, { props: { list: [application], roleId, onShowList } })
  // The text must match exactly, and a button that is absent is passed over without an error; a
  // test can thus press one that should be gone.
  const press = (text: string) =>
    list
      .findAll('button')
      .find((button) => button.text() === text)
      ?.trigger('click')
  return { ...platform, list, press, questions }
}

// Only '1' leads to the endpoint that takes sites. Agreeing joins the ids of hasSelect to
// '101,102', while refusing sends an empty text although sites were chosen.
test.each([
  ['1', '同意', '/api/approval/bossCheckProjectAudit', { approvalStatus: 2, projectIds: '101,102' }],
  ['1', '拒绝', '/api/approval/bossCheckProjectAudit', { approvalStatus: 3, projectIds: '' }],
  ['0', '同意', '/api/approval/audit', { approvalStatus: 2 }],
  [undefined, '同意', '/api/approval/audit', { approvalStatus: 2 }],
])('with the switch %s, "%s" without a site goes to %s', async (setting, button, path, params) => {
  const { on, list, press, questions } = await show(withoutSite, 1, setting)
  const sent: unknown[] = []
  on(path, (record) => {
    sent.push(record)
    return { status: 0 }
  })

  // The first press is about a new application and clears earlier ticks; the second is about the
  // same one and opens the choice.
  await press('选择项目')
  await press('选择项目')
  expect(questions).toEqual([
    { del: true, data: 7, showSiteList: false, userRoleId: Role.carBoss },
    { del: false, data: 7, showSiteList: true, userRoleId: Role.carBoss },
  ])
  // The chosen sites come back from the parent as a prop, so the test plays the parent's part
  // here.
  await list.setProps({ hasSelect })
  await press(button)
  await flushPromises()
  expect(sent).toMatchObject([{ approvalId: 7, ...params }])
  expect(list.emitted('btnfirm')).toHaveLength(1)
})

test('an application is answered once, also when the list is replaced by one from before', async () => {
  const { on, list, press } = await show(withSite, 1)
  let sent = 0
  on('/api/approval/audit', () => {
    sent++
    return { status: 0 }
  })
  // The second press comes while the first answer is still under way, and must not send another.
  await press('同意')
  await press('拒绝')
  await list.setProps({ list: [{ ...withSite }] })
  expect(list.find('.van-button--loading').exists()).toBe(true)
  await flushPromises()
  // This copy still has status 0, as a reply from before the answer would; the card must keep
  // showing the answer given.
  await list.setProps({ list: [{ ...withSite }] })
  expect(list.text()).toContain('已同意')
  await press('同意')
  expect(sent).toBe(1)
})

test('who was refused and applies again under the same id can be answered', async () => {
  const { on, list, press } = await show({ ...withSite, create_time: '2026-05-01 08:00:00' }, 1)
  on('/api/approval/audit', () => ({ status: 0 }))
  await press('拒绝')
  await flushPromises()
  expect(list.text()).toContain('已拒绝')
  // The id is the same but create_time is later, which marks a new application, so the remembered
  // refusal no longer applies.
  await list.setProps({ list: [{ ...withSite, create_time: '2026-05-02 08:00:00' }] })
  expect(list.text().endsWith('拒绝同意')).toBe(true)
})

test('after a refusal the list is read again: somebody else may have answered', async () => {
  const { on, list, press } = await show(withSite, 1)
  // A negative status is a refusal by the server, yet btnfirm must still be emitted so that the
  // parent can read the list again.
  on('/api/approval/audit', () => ({ status: -3, errmsg: '该申请已处理' }))
  await press('同意')
  await flushPromises()
  expect(list.emitted('btnfirm')).toHaveLength(1)
})

// A siteBoss may decide about any role, a carBoss or diggerBoss only about his own staff, and a
// siteAdmin about none.
test.each([
  [Role.siteBoss, Role.siteAdmin, true],
  [Role.carBoss, Role.driver, true],
  [Role.carBoss, Role.carBoss, false],
  [Role.diggerBoss, Role.diggerAdmin, true],
  [Role.diggerBoss, Role.diggerBoss, false],
  [Role.siteAdmin, Role.siteAdmin, false],
])('role %i answers an application for role %i: %s', async (roleId, userrole_id_FK, decides) => {
  const { list } = await show({ ...withSite, userrole_id_FK }, roleId)
  expect(list.text().endsWith(decides ? '拒绝同意' : '审核中')).toBe(true)
})
