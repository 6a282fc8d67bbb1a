/*
 * Checks that `mergeSiteConfig` fills gaps with the defaults and shares no data with its sources.
 */
import { readFileSync } from 'node:fs'
import { runInThisContext } from 'node:vm'
import { beforeAll, expect, test } from 'vitest'
import { mergeSiteConfig } from './siteConfig'

// The merge reads its defaults from `window`, so the static script must run in the global context
// before any test.
beforeAll(() => runInThisContext(readFileSync('public/static/initProjectConfig.js', 'utf8')))

// `merged` names only the members that matter; others are ignored.
test.each([
  ['a missing group', {}, { work: { showWorkType: 1, addMuckPlace: 1 } }],
  [
    'the rest of a group',
    { in_out: { scan_times_setting: 2 } },
    { in_out: { scan_times_setting: 2, timein: '30' } },
  ],
  ['no list that the site has', { in_out: { carhopperList: ['8'] } }, { in_out: { carhopperList: ['8'] } }],
  [
    'an empty list of units',
    { in_out: { priceTonsChecked: [] } },
    { in_out: { priceTonsChecked: ['1', '2'] } },
  ],
  ['a number that was lost', { print: { printCount: null } }, { print: { printCount: 2 } }],
  ['labels sent as a list', { print: { printAllot: [] } }, { print: { printAllot: {} } }],
  ['everything of a new site', [], { print: { printCount: 2 }, track: { searchTime: 2 } }],
  ['everything of a damaged record', 'x', { print: { printCount: 2 } }],
])('the defaults fill %s', (_, own, merged) => {
  expect(mergeSiteConfig(own)).toMatchObject(merged)
})

test('a merged configuration can be edited without changing what it was made of', () => {
  const own = { in_out: { carhopperList: ['8'] }, checkedPrintData: { '1': ['plate'] } }
  const before = JSON.stringify([own, window.initProjectConifg])
  const merged = mergeSiteConfig(own)
  // `track` is not among the merged groups, so only a configuration made wholly of defaults brings
  // it.
  expect(merged).not.toHaveProperty('track')
  // The edits reach into nested values from both sources: the hopper sizes come from `own`, the
  // units from the defaults.
  merged.in_out.carhopperList.push('9')
  merged.in_out.priceTonsChecked.pop()
  merged.checkedPrintData!['1'].pop()
  merged.work.selectAdminList['7'] = [1]
  expect(JSON.stringify([own, window.initProjectConifg])).toBe(before)
})
