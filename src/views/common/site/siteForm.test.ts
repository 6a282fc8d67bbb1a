/*
 * Checks the rules of the site form without mounting a page: the order of the complaints, what
 * counts as a change, and how a region is put together. The cases start from one valid form and
 * override single fields.
 */
import { expect, test } from 'vitest'
import { noAddress } from '@/store/project/siteAddress'
import { regionOf } from '@/composables/pickAddress'
import { isChanged, problemOf } from './siteForm'

const form = {
  ...noAddress(),
  title: '滨江新城一期',
  address: '滨河大道2001号',
  province: '广东省',
  city: '深圳市',
  area: '福田区',
  dumperCompanyId: '51',
}
const boss = { id: 1, username: '陈建国' }
const all = { company: true, boss: true }

// The first complaint wins: with a blank name and no address, only the name is reported. "滨江新城"
// has four characters, one too few.
test.each([
  ['', {}],
  ['请输入项目名称', { title: ' ', address: '' }],
  ['工地项目名称不少于5个汉字！', { title: '滨江新城' }],
  ['请将项目地址补充完整！', { address: '', dumperCompanyId: '' }],
  ['请将项目地址补充完整！', { province: '', city: '', area: '' }],
  ['请选择土方单位！', { dumperCompanyId: '' }],
])('what keeps a site from being saved: %s %o', (problem, changes) => {
  expect(problemOf({ ...form, ...changes }, all, boss)).toBe(problem)
})

test('only what can be chosen is asked for', () => {
  expect(problemOf(form, all)).toBe('请选择工地老板')
  expect(problemOf({ ...form, dumperCompanyId: '' }, { company: false, boss: false })).toBe('')
})

// Neither lon nor area is among the compared fields, but dumperCompanyId is.
test('a new position with the same address is no change', () => {
  expect(isChanged({ ...form, lon: '114.1', area: '南山区' }, form)).toBe(false)
  expect(isChanged({ ...form, dumperCompanyId: '52' }, form)).toBe(true)
})

// A part that equals the one before it appears once: 北京市, 北京市, 朝阳区 gives 北京市朝阳区.
test.each([
  ['广东省深圳市福田区', '广东省', '深圳市', '福田区'],
  ['北京市朝阳区', '北京市', '北京市', '朝阳区'],
  ['广东省东莞市', '广东省', '东莞市', '东莞市'],
])('%s', (region, province, city, area) => {
  expect(regionOf({ ...form, province, city, area })).toBe(region)
})
