/*
 * Checks who wins when several sources answer for the same choice of a new order, and what becomes
 * of choices that a site has switched off. Each test starts from a blank or a filled record, runs
 * the functions of `choices` on it in a given order and compares the fields that result. What one
 * call leaves in `filledBy` decides what the next may replace, so the order of calls is what is
 * being tested.
 */
import { expect, test } from 'vitest'
import type { SiteConfig } from '@/utils/config'
import { applyRemembered, applyTemplate, blankSwitchedOff, fillIn, type Filler } from './choices'
import { zeroRecord } from './releaseOrder'

/**
 * `isDigger` is left out on purpose of the defaults: a template's excavator is taken only where a
 * test adds that setting as 1.
 */
const settings = (changed: object) =>
  ({ car_company: 1, soil_type: 1, slag_type: 1, diyContentSwitch: 1, ...changed }) as SiteConfig['in_out']

const filled = () => ({
  ...zeroRecord(),
  ...{ carCompanyId: '3', carCompanyTitle: '宏业车队', mucktypeId: 5, mucktype: '黄土' },
  ...{ muckplaceId: 8, muckplace: '龙华渣土场' },
})

// 0, '0' and false all switch a choice off, a missing setting does not. Emptying the dumping place
// also turns `isAssign` to 0.
test.each([
  [{ soil_type: 0 }, { mucktypeId: undefined, mucktype: undefined, muckplaceId: 8 }],
  [{ slag_type: '0' }, { muckplaceId: undefined, muckplace: undefined, mucktypeId: 5, isAssign: 0 }],
  [{ car_company: false }, { carCompanyId: undefined, carCompanyTitle: undefined }],
  [{ car_company: undefined }, { carCompanyId: '3', carCompanyTitle: '宏业车队' }],
])('a site with %j asks for nothing there', (changed, expected) => {
  const order = filled()
  blankSwitchedOff(order, settings(changed))
  expect(order).toMatchObject(expected)
})

const fleets: Record<Filler, string> = {
  memory: '上一车',
  register: '车辆档案',
  template: '模板',
  lookup: '绑定车队',
  guard: '门卫',
}
/**
 * The keys of `fleets` must stand in the order of `fillers`, weakest first, because `known[count -
 * 1]` is taken for the strongest. The type demands every key but not their order.
 */
const steps = (Object.keys(fleets) as Filler[]).map((by) => [by, fleets[by]] as const)

/** The same answers, as they come and the other way round. */
test.each([1, 2, 3, 4, 5])('of %i who know the fleet, the strongest is believed', (count) => {
  const known = steps.slice(0, count)
  // With a count of 3 the reversed run starts with the template; the register is then refused and
  // the memory skipped.
  for (const answers of [known, [...known].reverse()]) {
    const order = zeroRecord()
    for (const [by, title] of answers) {
      if (by === 'memory')
        applyRemembered(order, { carCompanyId: title, carCompanyTitle: title }, settings({}))
      else if (by === 'template') applyTemplate(order, { car_company: { id: title, title } }, settings({}))
      else fillIn(order, 'car_company', by, { id: title, title })
    }
    expect(order).toMatchObject({ carCompanyId: known[count - 1][1], carCompanyTitle: known[count - 1][1] })
  }
})

const template = {
  car_company: { id: 4, title: '顺达车队' },
  muckplace: { id: 9, title: '坪山渣土场' },
  mucktype: null,
  digger_list: { id: 2, digger_name: '3号挖机' },
  carhopper: 18,
}

test('a template fills what the site asks for, and empties what it lacks', () => {
  const order = filled()
  // The fleet keeps '3' because its setting is 0, while the null soil type empties a choice that
  // nobody stronger holds.
  applyTemplate(order, template, settings({ car_company: 0, isDigger: '1' }))
  expect(order).toMatchObject({
    ...{ carCompanyId: '3', muckplaceId: 9, muckplace: '坪山渣土场', isAssign: 1 },
    ...{ mucktypeId: undefined, mucktype: undefined, diggerId: 2, diggerName: '3号挖机', carhopper: 18 },
  })
})

test('of two templates in use the later one holds, also where it is empty', () => {
  const order = zeroRecord()
  applyTemplate(order, template, settings({ isDigger: 1 }))
  // The second call first demotes the choices of the earlier template to 'memory', so its own
  // empty parts may clear them. The hopper becomes 0, not undefined.
  applyTemplate(order, { mucktype: { id: 5, title: '黄土' } }, settings({ isDigger: 1 }))
  expect(order).toMatchObject({
    ...{ mucktype: '黄土', carCompanyTitle: undefined, muckplace: undefined, diggerName: undefined },
    carhopper: 0,
  })
})

test('the empty parts of a template leave what is known of the truck', () => {
  const order = zeroRecord()
  fillIn(order, 'car_company', 'register', { id: '3', title: '宏业车队' })
  fillIn(order, 'carhopper', 'register', { id: 25 })
  applyTemplate(order, { mucktype: { id: 5, title: '黄土' } }, settings({}))
  // The template left the dumping place open but marked it as 'memory', so the last release no
  // longer gets to fill it.
  applyRemembered(order, { muckplaceId: 8, muckplace: '龙华渣土场' }, settings({}))
  expect(order).toMatchObject({ carCompanyTitle: '宏业车队', carhopper: 25, mucktype: '黄土' })
  expect(order.muckplace).toBeUndefined()
})

test('a fleet that is dropped leaves room for the next answer', () => {
  const order = zeroRecord()
  // An empty title leaves no holder behind. Otherwise 'lookup' would outrank the register on the
  // next line.
  fillIn(order, 'car_company', 'lookup', { id: '', title: '' })
  fillIn(order, 'car_company', 'register', { id: '3', title: '宏业车队' })
  expect(order.carCompanyTitle).toBe('宏业车队')
})
