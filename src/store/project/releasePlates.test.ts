/*
 * Checks how a server reply becomes the plate rule of site 7, and whether that rule is in force.
 */
import { expect, test } from 'vitest'
import { isInForce, releasePlateRule } from './releasePlates'

// Ids match as number or text. Without `releasePlateProject` the rule names "isKey", and a bare 12
// is no record, hence "all".
test.each([
  [{ releasePlateSwitch: true }, 'isKey', true],
  [{ releasePlateSwitch: 1, releasePlateProject: [5, 7] }, 7, true],
  [{ releasePlateSwitch: '1', releasePlateProject: ['7'] }, '7', true],
  [{ releasePlateSwitch: true, releasePlateProject: [5, 8] }, -1, false],
  [{ releasePlateSwitch: 0, releasePlateProject: [7] }, 7, false],
  [{}, 'isKey', false],
  [12, 'all', false],
])('%j names %s for site 7: in force %s', (config, plateProjectId, inForce) => {
  const rule = releasePlateRule({ config: JSON.stringify(config), plate: ['鄂A12345'] }, 7)
  expect(rule).toMatchObject({ plateProjectId, plateList: ['鄂A12345'], plateNumberBind: true })
  expect(isInForce(rule)).toBe(inForce)
})

// An unreadable or empty configuration leaves the switch off.
test.each([null, { config: null, plate: null }, { config: '{' }])('%j is no rule', (reply) => {
  expect(isInForce(releasePlateRule(reply, 7))).toBe(false)
  expect(releasePlateRule({ config: '{"plateNumberBind":0}' }, 7).plateNumberBind).toBe(false)
})
