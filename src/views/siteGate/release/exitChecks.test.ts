/*
 * Checks which message `findObstacle` gives for an exit form, both with a gatekeeper and at an
 * automatic gate. The table starts from a form without gaps and takes away one thing per row. The
 * last test goes the other way: it starts from an empty form, runs through the combinations of ten
 * site settings, and fills in whatever is asked for until nothing blocks the release. That ties
 * the checks to `exitFields`, since a check without a visible field would leave the user stuck.
 */
import { beforeEach, expect, test } from 'vitest'
import { zeroRecord, type ReleaseOrder } from '@/store/order/releaseOrder'
import { emptySite, mergeSiteConfig } from '@/store/project/siteConfig'
import { blankSwitchedOff } from '@/store/order/choices'
import { simulate } from '../../../../sim/testPlatform'
import { findObstacle, type Release } from './exitChecks'
import { exitFields } from './exitFields'

type Settings = Record<string, unknown>
/**
 * What a case changes compared with a complete form on a site with default settings; whatever is
 * left out stays complete.
 */
interface Situation {
  in_out?: Settings
  camera?: Settings
  order?: Partial<ReleaseOrder>
  site?: object
  fleets?: unknown[]
}

/**
 * Serves as every list that the site offers. Its id 1 is the one that the complete form has
 * chosen.
 */
const row = [{ id: 1, title: '一', digger_name: '一' }]
/** What a user has filled in on a form without gaps. */
const complete: Partial<ReleaseOrder> = {
  extraImgPath: [{ url: 'photo' }],
  diggerId: 1,
  carhopper: '18',
  mucktypeId: 1,
  manageSign: 'path',
  customizedId: '1',
  isAssign: 1,
  muckplaceId: 1,
  carCompanyId: '1',
}

/**
 * Later spreads win: the case's order replaces the complete values, which replace the zero record.
 * A test can therefore empty a single field, or pass a whole zero record to undo the complete
 * form.
 */
function release({ in_out = {}, camera = {}, order = {}, site = {}, fleets = row }: Situation): Release {
  const projectConfig = mergeSiteConfig({ in_out, camera })
  const lists = { managerDiggerList: row, muckTypeList: row, muckPlaceList: row }
  const filled = { ...zeroRecord(), ...complete, ...order }
  return {
    order: filled,
    site: { ...emptySite(101), ...lists, ...site, projectConfig },
    customContents: row,
    fleets,
  }
}

beforeEach(() => void simulate())

const photo = '请添加车斗图片'
const digger = '请选择挖机'
const hopper = '请先选择或输入有效的车斗大小'
const weight = '请输入进出场车重！'
const muckType = '请先选择土类型'
const signature = '请完成负责人签名'
const content = '请先选择自定义内容'
const place = '请选择倒土方式'
const fleet = '请选择车队名称'

// The last two columns are the messages with a gatekeeper and without one; a missing one means
// that nothing blocks the release. They differ where only one list of checks asks: photo,
// signature and fleet are never demanded of an automatic gate.
test.each<[string, Situation, string?, string?]>([
  ['complete', {}],
  ['no photo, required of the phone', { order: { extraImgPath: [] } }, photo],
  [
    'no photo, required of the site camera',
    { camera: { extra_picture_setting: 0, camera_setting: 2 }, order: { extraImgPath: [] } },
    photo,
  ],
  ['no photo, welcome', { camera: { extra_picture_setting: 1 }, order: { extraImgPath: [] } }],
  ['no excavator', { in_out: { isDigger: 1 }, order: { diggerId: 0 } }, digger, digger],
  ['its loading order is linked', { in_out: { isDigger: 1, link_digger: true }, order: { diggerId: 0 } }],
  ['no hopper size', { order: { carhopper: '' } }, hopper, hopper],
  ['half a hopper', { order: { carhopper: '0.5' } }, hopper, hopper],
  ['by weight, only its tare is known', { order: { unitType: 2, in_weight: 12.5 } }, weight, weight],
  ['by weight, weighed once', { order: { unitType: 2, carhopper: 0, out_weight: 21.5 } }],
  ['no muck type', { order: { mucktypeId: 0 } }, muckType, muckType],
  ['no muck type asked', { in_out: { soil_type: 0 }, order: { mucktypeId: undefined } }],
  ['not signed', { in_out: { orderSignature: true }, order: { manageSign: '' } }, signature],
  [
    'no custom content',
    { in_out: { diyContentSwitch: '1' }, order: { customizedId: '0' } },
    content,
    content,
  ],
  ['no place chosen', { order: { isAssign: -1 } }, place, place],
  ['the driver may choose the place', { order: { isAssign: 0, muckplaceId: 0 } }],
  ['he may not', { in_out: { SelfDump: 1 }, order: { isAssign: 0, muckplaceId: 0 } }, place],
  ['no fleet', { order: { carCompanyId: '' } }, fleet],
  ['no fleet asked', { in_out: { car_company: 0 }, order: { carCompanyId: '' } }],
])('%s', (_name, situation, manual, automatic) => {
  expect(findObstacle(release(situation), false)?.message).toBe(manual)
  expect(findObstacle(release(situation), true)?.message).toBe(automatic)
})

test('a site without anything to choose from is to be configured', () => {
  // Gives undefined when nothing blocks the release at all, so `false` in the expectations also
  // proves that an obstacle was found.
  const isUnconfigured = (situation: Situation, isAutomatic = false) =>
    findObstacle(release(situation), isAutomatic)?.isUnconfigured
  const order = { mucktypeId: 0 }
  expect(isUnconfigured({ order, site: { muckTypeList: [] } })).toBe(true)
  // An automatic gate still reports the obstacle but never calls the site unconfigured, even with
  // an empty list.
  expect(isUnconfigured({ order, site: { muckTypeList: [] } }, true)).toBe(false)
  expect(isUnconfigured({ order })).toBe(false)
  expect(isUnconfigured({ order: { carCompanyId: '' }, fleets: [] })).toBe(true)
  const in_out = { isDigger: 1 }
  // A list that is undefined differs from an empty one: nothing is known about what the site
  // offers, so the user isn't told to configure it.
  expect(isUnconfigured({ in_out, order: { diggerId: 0 }, site: { managerDiggerList: undefined } })).toBe(
    false,
  )
})

type Fields = ReturnType<typeof exitFields>

/** What the user fills in when he is held up, and whether the form has a field for it; in the order of the checks. */
const remedies: Record<string, [filled: keyof ReleaseOrder, hasField: (fields: Fields) => boolean]> = {
  [photo]: ['extraImgPath', ({ hopperPhotos }) => hopperPhotos],
  [digger]: ['diggerId', (fields) => fields.digger],
  [hopper]: ['carhopper', () => true],
  [muckType]: ['mucktypeId', (fields) => fields.muckType],
  [signature]: ['manageSign', (fields) => fields.signature],
  [content]: ['customizedId', ({ customContent }) => customContent],
  [place]: ['muckplaceId', (fields) => fields.place],
  [fleet]: ['carCompanyId', ({ fleetList, fleetPicker }) => fleetList || fleetPicker],
}

const switches = [
  ...['isDigger', 'link_digger', 'diggerManage', 'soil_type', 'orderSignature'],
  ...['diyContentSwitch', 'slag_type', 'SelfDump', 'car_company', 'selectCarType'],
]
/**
 * All 2 ** 10 = 1024 on/off combinations, where bit i of the number sets the i-th switch. For
 * example 5 is binary 101 and turns on `isDigger` and `diggerManage`, the switches 0 and 2.
 */
const combinations = Array.from({ length: 2 ** switches.length }, (_, bits) =>
  Object.fromEntries(switches.map((name, i) => [name, (bits >> i) & 1])),
)

test('whatever holds up a release can be mended on the form', () => {
  const camera = { extra_picture_setting: 0, camera_setting: 2 }
  for (const in_out of combinations) {
    // Both photo settings are fixed so that a hopper photo is required in each combination; the
    // zero record overrides the complete form.
    const form = release({ in_out, camera, order: zeroRecord() })
    const { order, site } = form
    // Must run before the checks: they skip an absent id, and this marks the fields that the site
    // has switched off.
    blankSwitchedOff(order, site.projectConfig.in_out)
    const fields = exitFields(site.projectConfig, order)

    const met: string[] = []
    // Each round asks for the next obstacle, fills in its field and notes the message, until none
    // is left.
    for (let obstacle; (obstacle = findObstacle(form, false)); met.push(obstacle.message)) {
      // There is no remedy for the weight check. If it blocked a release here, taking the missing
      // entry apart would throw and fail the test.
      const [filled, hasField] = remedies[obstacle.message]
      // A message that comes back after its field was filled would otherwise keep this loop
      // running for ever.
      expect(met).not.toContain(obstacle.message)
      expect(hasField(fields), `${obstacle.message} ${JSON.stringify(in_out)}`).toBe(true)
      Object.assign(order, { [filled]: complete[filled] })
    }
    // The remedies are listed in the order of the manual checks, so this also proves that the
    // obstacles were met in that order.
    expect(met).toEqual(Object.keys(remedies).filter((message) => met.includes(message)))
  }
})
