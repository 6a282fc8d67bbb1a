/*
 * Checks the rules for a site's draft: the first problem that is reported, and how province, city
 * and area are found for a change request.
 */
import { expect, test } from 'vitest'
import { addressFields, draftOf, problemOf, requestedChange } from './placeDraft'

const saved = draftOf({
  id: 1,
  title: '坪山渣土场',
  city_path: '广东省深圳市坪山区',
  address: '碧岭街道',
  dumper_company: '金龙',
})

// Rows with two faults fix the order of the checks: a title of four characters is reported before
// the missing company.
test.each([
  [{ title: '' }, '请输入项目名称'],
  [{ title: '渣土场甲', dumper_company: '' }, '渣土场项目名称不少于5个汉字！'],
  [{ dumper_company: '', address: '' }, '请选择公司名称'],
  [{ address: '' }, '请将项目地址补充完整！'],
  [{}, '暂无修改项！'],
  [{ address: '汤坑社区' }, undefined],
])('the change %o is answered with %s', (change, problem) => {
  expect(problemOf({ ...saved, ...change }, saved)).toBe(problem)
})

const picked = (province: string, city: string, area: string) => addressFields({ province, city, area })

// Picked parts win over those read from the stored text. "北京市朝阳区" has no "省", so its province
// stays empty, and "香港" has none of the endings.
test.each([
  [{}, ['广东省', '深圳市', '坪山区']],
  [{ city_path: '广东省惠州市惠东县' }, ['广东省', '惠州市', '惠东县']],
  [{ city_path: '北京市朝阳区' }, ['', '北京市', '朝阳区']],
  [{ city_path: '香港' }, ['', '', '']],
  [{ province: '广东省' }, ['广东省', '深圳市', '坪山区']],
  [picked('上海市', '上海市', '浦东新区'), ['上海市', '上海市', '浦东新区']],
  [picked('广东省', '东莞市', ''), ['广东省', '东莞市', '']],
])('a request for %o names the region %s', (change, parts) => {
  const { province, city, area } = requestedChange(draftOf({ city_path: saved.city_path, ...change }))
  expect([province, city, area]).toEqual(parts)
})

test('a municipality is named once', () => {
  expect(picked('上海市', '上海市', '浦东新区')).toMatchObject({
    BigAddress: '上海市浦东新区',
    cityPath: '浦东新区',
  })
})
