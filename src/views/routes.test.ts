/*
 * Checks the route tables as a whole, and then the source text of the app for links that lead
 * nowhere. The second part reads the code as plain text, so it finds only addresses and names that
 * are written out in a recognised form.
 */
import { expect, test } from 'vitest'
import type { PageRoute } from '@/utils/route'

const tables = import.meta.glob<PageRoute[]>('./*/routes.ts', { eager: true, import: 'default' })
const routes = Object.values(tables).flat()
const titleOf = (name: string) => routes.find((route) => route.name === name)?.meta.title

test('every page has an address, a name and a title', () => {
  // Adding or removing a page means changing this number and the two below. A set drops
  // duplicates, so a repeated name or address makes its size fall short.
  expect(routes).toHaveLength(248)
  expect(new Set(routes.map(({ name }) => name)).size).toBe(248)
  // The router ignores the case of an address.
  expect(new Set(routes.map(({ path }) => path.toLowerCase())).size).toBe(248)
  expect(routes.filter(({ meta }) => !meta.title)).toEqual([])
})

test.each([
  ['login', '登录'],
  ['occupation', '工作选择'],
  ['siteBossHome', '工地老板首页'],
  ['carBossHome', '泥头车老板首页'],
  ['driverHome', '泥头车司机首页'],
  ['siteAdminHome', '工地管理员首页'],
  ['SiteCarDriverHome', '泥头车司机工地首页'],
  ['oilBossHome', '油站老板首页'],
  ['oilAdminHome', '油站管理员首页'],
  ['placeBossHome', '渣土场老板首页'],
  ['placeAdminHome', '渣土场管理员首页'],
  ['digMachineHome', '挖机司机首页'],
  ['warehouseBoss', '料场老板首页'],
  ['warehouseAdmin', '料场管理员首页'],
  ['diggerBossHome', '挖机老板工作台'],
  ['diggerAdminHome', '挖机管理员首页'],
  // Reported under the title of another page
  ['configDigMachine', '价格配置'],
  ['siteCarDriverConfigDigMachine', '价格配置'],
  ['diggerLoadingList', '挖机回收站'],
  ['abnormalOrder', '修改油站工单'],
  ['oilOrderModify', '油站工单扫描详情'],
  ['carHailingPlateChange', '网约车数据工单统计'],
  ['systemmsg', '我的通知'],
  ['siteBossLimitModify', '选择配置'],
])('%s is reported as %s', (name, title) => {
  // `titleOf` takes the first route of that name, and gives undefined for an unknown one.
  expect(titleOf(name)).toBe(title)
})

const sources = import.meta.glob<string>(['@/**/*.{ts,vue}', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})
/**
 * A source without a match yields null, which is replaced by an empty list.
 */
const found = (pattern: RegExp) => Object.values(sources).flatMap((source) => source.match(pattern) ?? [])

test('every link leads to a page', () => {
  const paths = routes.map(({ path }) => path.toLowerCase())
  // First segments that have something after them: "/a/b" gives "/a", whereas "/a" alone gives
  // nothing, so links to such short addresses are not looked at.
  const areas = new Set(paths.flatMap((path) => path.match(/^\/\w+(?=\/)/) ?? []))
  // The address must start right after a quote and run up to a quote or a question mark. One with
  // an inserted value in its path doesn't match and is skipped.
  const addresses = found(new RegExp(`(?<=['"\`])(${[...areas].join('|')})/[\\w/]+(?=['"\`?])`, 'gi'))
  const names = found(/(?<=(push\(|replace\(|to="){\s*name: ')\w+/g)

  // Without this, a pattern that no longer matches would give an empty list and the next check
  // would pass unnoticed. The names get the same guard below.
  expect(addresses.length).toBeGreaterThan(routes.length)
  expect(addresses.filter((address) => !paths.includes(address.toLowerCase()))).toEqual([])
  expect(names).not.toEqual([])
  expect(names.filter((name) => !titleOf(name))).toEqual([])
})
