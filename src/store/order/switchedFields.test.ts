/*
 * Runs blankSwitchedOff and applyTemplate on a freshly filled exit record and compares just the
 * fields each case names. The company, soil and place start out filled, so both a cleared field
 * and an untouched one can be told from the start.
 */
import { expect, test } from 'vitest'
import type { SiteConfig } from '@/utils/config'
import { zeroRecord } from './releaseOrder'
import { applyTemplate, blankSwitchedOff } from './switchedFields'

/**
 * The base leaves isDigger out, so the template case has to switch it on itself.
 */
const settings = (changed: object) =>
  ({ car_company: 1, soil_type: 1, slag_type: 1, diyContentSwitch: 1, ...changed }) as SiteConfig['in_out']

const filled = () => ({
  ...zeroRecord(),
  ...{ carCompanyId: '3', carCompanyTitle: '宏业车队', mucktypeId: 5, mucktype: '黄土' },
  ...{ muckplaceId: 8, muckplace: '龙华渣土场' },
})

// 0, '0' and false count as off, while an undefined setting leaves the field alone. isAssign
// follows the place: 8 gives 1, a cleared place gives 0.
test.each([
  [{ soil_type: 0 }, { mucktypeId: undefined, mucktype: undefined, muckplaceId: 8, isAssign: 1 }],
  [{ slag_type: '0' }, { muckplaceId: undefined, muckplace: undefined, mucktypeId: 5, isAssign: 0 }],
  [{ car_company: false }, { carCompanyId: undefined, carCompanyTitle: undefined, isAssign: 1 }],
  [{ car_company: undefined }, { carCompanyId: '3', carCompanyTitle: '宏业车队' }],
])('a site with %j asks for nothing there', (changed, expected) => {
  const order = filled()
  blankSwitchedOff(order, settings(changed))
  expect(order).toMatchObject(expected)
})

test('a template fills what the site asks for, and empties what it lacks', () => {
  const order = filled()
  const template = {
    car_company: { id: 4, title: '顺达车队' },
    muckplace: { id: 9, title: '坪山渣土场' },
    mucktype: null,
    digger_list: { id: 2, digger_name: '3号挖机' },
    carhopper: 18,
  }
  // With car_company at 0 the record keeps company '3' although the template offers 4.
  applyTemplate(order, template, settings({ car_company: 0, isDigger: '1' }))
  expect(order).toMatchObject({
    ...{ carCompanyId: '3', muckplaceId: 9, muckplace: '坪山渣土场', isAssign: 1 },
    ...{ mucktypeId: undefined, mucktype: undefined, diggerId: 2, diggerName: '3号挖机', carhopper: 18 },
  })
})
