/*
 * Lays each partial form over a complete one, so a case shows which of several faults is reported
 * first; 9999.99 itself still passes.
 */
import { expect, test } from 'vitest'
import { declarationFault } from './declaration'

test.each([
  [{ companyId: '', diggerId: '' }, '请选择加油公司'],
  [{ diggerId: '', oil: '' }, '请选择挖机编号'],
  [{ oil: '' }, '请输入加油量'],
  [{ oil: '0.00' }, '输入范围0.01至9999.99'],
  [{ oil: '10000', img: '' }, '输入范围0.01至9999.99'],
  [{ img: '' }, '请上传附件'],
  [{}, undefined],
])('a declaration with %o: %s', (form, fault) => {
  expect(declarationFault({ companyId: 1, diggerId: 2, oil: '9999.99', img: 'a.png', ...form })).toBe(fault)
})
