/*
 * Checks two rules for joining a boss: whether his sites are offered, and which problem is told
 * first when an application can't be sent.
 */
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { offersSites, problemOf } from './joining'

/**
 * 0 leaves the choice to the applicant, whether it comes as text or as a number.
 */
const choice = { show_project_switch: '0' }
const noChoice = { show_project_switch: 1 }

test.each([
  ['a site administrator, when the boss leaves the choice', Role.siteAdmin, choice, true],
  ['a site administrator otherwise', Role.siteAdmin, noChoice, false],
  ['a fleet boss, when nothing is said about it', Role.carBoss, {}, false],
  ['a truck driver, always', Role.driver, noChoice, true],
  ['an excavator driver, never', Role.diggerDriver, choice, false],
])('sites are offered to %s', (_case, role, boss, offered) => {
  expect(offersSites(role, boss)).toBe(offered)
})

/**
 * Complete and free of problems, so each case below changes only what it is about.
 */
const application = {
  role: Role.siteAdmin,
  mobile: '13800000001',
  state: 'found' as const,
  boss: choice,
  sites: [101],
  remark: '',
}

// Some cases break two things at once to pin the order of the checks: a failed lookup with an
// empty mobile reports the network, not the number.
test.each([
  ['', {}],
  ['网络信号差，请检查!', { state: 'failed' as const, mobile: '' }],
  [
    '已有挖机老板，请勿重新申请',
    { role: Role.diggerDriver, currentBoss: { username: '高志远' }, mobile: '' },
  ],
  ['请正确输入号码', { mobile: '1380000000' }],
  ['正在加载老板的工地信息', { state: 'searching' as const }],
  ['该老板暂无工地项目', { state: 'missing' as const }],
  ['请选择项目加入', { sites: [] }],
  ['', { sites: [], boss: noChoice }],
  ['', { sites: [], boss: {} }],
  ['', { sites: [], role: Role.driver }],
  ['', { sites: [], role: Role.diggerDriver }],
  ['', { sites: [], role: Role.diggerAdmin }],
  ['申请内容不能存在特殊符号或者表情，请正确填写', { remark: '老板好😀' }],
])('what keeps an application back: %s %o', (problem, changes) => {
  expect(problemOf({ ...application, ...changes })).toBe(problem)
})
