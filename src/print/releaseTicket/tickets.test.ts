import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { TicketOrder } from '@/api/endpoints/order'
import { simulate } from '../../../sim/testPlatform'
import { buildCustomTicketJob } from './customTicket'
import type { PrintElement } from '@/print/elements'
import { buildFixedTicketJob } from './fixedTicket'
import type { TicketConfig, TicketSource } from './ticketTexts'

beforeEach(() => {
  simulate()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 12, 10) })
  return () => vi.useRealTimers()
})

const order: TicketOrder = {
  order_sn: 'LXD0007178000000042',
  buildingproject: { title: '滨江新城', dumper_company: { title: '宏达土方' } },
  car_plate_number: '粤B12345',
  carhopper: '18.00',
  captain: { username: '陈大伟' },
  car_company: '宏达车队',
  manager_out: { username: '王小明' },
  is_assign: 1,
  muckplace: { title: '东湖渣土场' },
  mucktype: '黄土',
  price: 300,
  work_type: 3,
  workTypeDate: '2026-03-12',
  create_time: '2026-03-12 09:12:40',
  finish_time: '2026-03-12 09:48:05',
}

interface Changes extends Omit<Partial<TicketSource>, 'order' | 'siteConfig'> {
  order?: Partial<TicketOrder>
  print?: TicketConfig['print']
  in_out?: TicketConfig['in_out']
  work?: TicketConfig['work']
}

/** A ticket of a site with the default configuration, but for these changes. */
function sourceWith({ order: changed, print, in_out, work, ...rest }: Changes): TicketSource {
  const site = window.initProjectConifg
  const siteConfig = {
    ...site,
    print: { ...site.print, ...print },
    in_out: { ...site.in_out, ...in_out },
    work: { ...site.work, ...work },
  }
  return { order: { ...order, ...changed }, siteConfig, ...rest }
}

const fixed = (print_type: number, changes: Changes = {}) =>
  buildFixedTicketJob(sourceWith({ ...changes, print: { ...changes.print, print_type } }))

const texts = (elements: PrintElement[] = []) => elements.map((element) => element.printContent)
const find = (elements: PrintElement[] = [], start: string) =>
  elements.find((element) => element.printContent?.startsWith(start))
const placeOf = (elements: PrintElement[] | undefined, start: string) => {
  const { x, y } = find(elements, start) ?? {}
  return [x, y]
}

describe('fixed layouts', () => {
  test('the default ticket', () => {
    const { data, data2 } = fixed(3)
    const body = data.slice(-11)
    expect(texts(body)).toEqual([
      '倒土方式：东湖渣土场',
      '渣土类型：黄土',
      '泥头车老板：陈大伟',
      '车队名称：宏达车队',
      '放行人员：王小明',
      '价    格：300元',
      '班    次：白班(3月12日)',
      '入场时间：2026-03-12 09:12:40',
      '出场时间：2026-03-12 09:48:05',
      '打印时间：2026-03-12 10:00:00(第1次)',
      '(电子联单)',
    ])
    expect(body.map(({ y }) => y)).toEqual(body.map((_, i) => 260 + 40 * i))
    expect(data2?.slice(-11).map(({ y }) => y)).toEqual(body.map((_, i) => 510 + 80 * i))
  })

  test.each([
    [
      1,
      ['泥头车牌：粤B12345(18方)', '泥头车老板：陈大伟', '车队名称：宏达车队', '放行人员：王小明'],
      30,
      260,
    ],
    [
      2,
      ['泥头车牌：粤B12345(18方)', '车队名称：宏达车队', '放行人员：王小明', '倒土方式：东湖渣土场'],
      30,
      285,
    ],
    [4, ['倒土方式：东湖渣土场', '渣土类型：黄土', '车队名称：宏达车队', '放行人员：王小明'], 30, 285],
    [5, ['倒土方式：东湖渣土场', '渣土类型：黄土', '泥头车老板：陈大伟', '车队名称：宏达车队'], -3, 290],
  ])('layout %d begins its body with %j', (template, lines, x, y) => {
    const { data } = fixed(template)
    const start = data.findIndex((element) => element.printContent === lines[0])
    expect(texts(data.slice(start, start + 4))).toEqual(lines)
    expect(data[start]).toMatchObject({ x, y })
  })

  test.each<[string, number, Changes, string, (number | undefined)[]]>([
    ['a long plate moves the load', 3, { order: { car_plate_number: '粤BD12345' } }, '(18方)', [473, 100]],
    ['a short one leaves it', 4, {}, '(18方)', [455, 150]],
    ['with a shift the price moves aside', 5, {}, '价    格', [287, 250]],
    ['without it the price stands alone', 5, { work: { showWorkType: 0 } }, '价    格', [-3, 250]],
    ['the stamp stands above its line', 3, { order: { amount: 1 } }, '第2次打印', [320, 390]],
  ])('%s', (_, template, changes, text, place) => {
    expect(placeOf(fixed(template, changes).data, text)).toEqual(place)
  })

  test.each<[string, number, Changes, string[], string[]]>([
    [
      'a long company goes on below',
      3,
      { order: { buildingproject: { dumper_company: { title: '深圳市宏达土石方工程有限公司' } } } },
      ['土方单位:深圳市宏达土石方工程', '有限公司'],
      [],
    ],
    [
      'so does the name of a boss',
      3,
      { order: { captain_name: '一二三四五六七八九十一二三四五六' } },
      ['泥头车老板：一二三四五六七八九十一二三四五', '六'],
      [],
    ],
    [
      'which layout 1 has more room for',
      1,
      { order: { captain_name: '一二三四五六七八九十一二三四五六' } },
      ['泥头车老板：一二三四五六七八九十一二三四五六'],
      ['六'],
    ],
    [
      'a load in tons shows weights, even of 0',
      3,
      { order: { carhopper: '0', in_weight: 0 } },
      ['净    重：0.00吨', '进场车重：0.00吨     出场车重：0.00吨'],
      [],
    ],
    [
      'one in cubic metres only real ones',
      3,
      { order: { in_weight: 0, out_weight: '0' } },
      ['(18方)'],
      ['净    重：0.00吨'],
    ],
    [
      'without a line for the shift the exit time tells it',
      3,
      { work: { showWorkType: 0 } },
      ['出场时间：2026-03-12 09:48:05(白班)'],
      ['班    次：白班(3月12日)'],
    ],
    [
      'a reprint shows its number once',
      3,
      { order: { amount: '1' } },
      ['第2次打印', '打印时间：2026-03-12 10:00:00'],
      [],
    ],
    [
      'what is missing or damaged is left out',
      3,
      {
        order: { create_time: '0000-00-00 00:00:00', car_company: ' ', extra_digger_info: '{' },
        in_out: { diggerManage: 1 },
      },
      ['放行人员：王小明'],
      ['入场时间：', '车队名称：', '挖机编号：'],
    ],
  ])('%s', (_, template, changes, shown, hidden) => {
    const all = texts(fixed(template, changes).data)
    expect(all).toEqual(expect.arrayContaining(shown))
    for (const text of hidden) expect(all).not.toContain(text)
  })

  const paid = { config: '{"order_type":1}' }
  test.each<[string, number, Changes, string | undefined]>([
    ['the logo wins', 3, { logoBase64: 'LOGO', siteCreator: paid, print: { printLogo: 1 } }, 'LOGO'],
    ['a hidden logo leaves the stamp', 3, { logoBase64: 'LOGO', siteCreator: paid }, '运费'],
    [
      'a dump of the site itself',
      1,
      { siteCreator: paid, order: { muckplace_related: { type: 1 } } },
      '内运',
    ],
    ['a free dump', 2, { siteCreator: paid, order: { is_assign: '0' } }, '自倒'],
    ['no wish for a stamp', 4, { siteCreator: {} }, undefined],
    ['layout 5 needs none', 5, { siteCreator: {} }, '运费'],
    ['but follows a refusal', 5, { siteCreator: { config: '{"order_type":2}' } }, undefined],
  ])('logo or transport stamp: %s', (_, template, changes, expected) => {
    const shown = texts(fixed(template, changes).data).filter((text) =>
      /^(LOGO|运费|内运|自倒)$/.test(text ?? ''),
    )
    expect(shown[0]).toBe(expected)
  })

  test('long lines make room instead of covering each other', () => {
    const remark = '车厢后挡板有裂缝，已提醒司机，下次进场前必须修好，否则不予放行'
    const { data } = fixed(3, {
      order: { amount: 1, car_company: '深圳市宏达土石方运输车队', order_remark: remark },
      print: { printRemark: 1 },
    })
    const [fleet, releaser] = ['车队名称', '放行人员'].map((text) => placeOf(data, text)[1] ?? 0)
    expect(releaser - fleet).toBe(80)
    const [below, entry] = ['备    注', '入场时间'].map((text) => placeOf(data, text)[1] ?? 0)
    expect(entry - below).toBe(80)
  })

  test.each([1, 2, 3, 4, 5])('layout %d prints an empty order', (template) => {
    const empty = {
      order_sn: null,
      car_plate_number: 12345,
      carhopper: 'x',
      ext_related: null,
      muckplace: null,
    }
    const source = {
      ...sourceWith({ print: { print_type: template } }),
      order: empty as unknown as TicketOrder,
    }
    expect(texts(buildFixedTicketJob(source).data).join()).not.toMatch(/undefined|null|NaN|Invalid/)
  })

  test('large print', () => {
    const { data2 } = fixed(3, { order: { amount: 2 } })
    expect(find(data2, '滨江新城')).toMatchObject({
      type: 1,
      x: 150,
      y: 100,
      sizeHorizontal: 2,
      sizeVertical: 2,
    })
    expect(find(data2, '粤B12345')).toMatchObject({ x: 205, y: 220, sizeHorizontal: 2, sizeVertical: 2 })
    expect(find(data2, '第3次打印')).toMatchObject({ x: 267, y: 820 })
  })
})

describe('own layout', () => {
  function own(columns: string[], changes: Changes = {}, labels?: TicketConfig['printlist']) {
    const source = sourceWith(changes)
    const siteConfig = {
      ...source.siteConfig,
      checkedPrintData: { a: columns, b: ['couplet'] },
      printlist: labels,
    }
    return buildCustomTicketJob({ ...source, siteConfig }).data.map((copy) => copy.newdata)
  }

  test('a copy shows only its own columns', () => {
    const [first, second] = own(['projecttitle', 'carplate', 'sn', 'dump_company', 'price'], {
      print: { printAllot: { a2: '司机联' } },
    })
    expect(texts(first)).toEqual([
      undefined,
      '滨江新城',
      'https://ticket.example.com/g?o=LXD0007178000000042&t=1',
      '车牌:',
      '粤B12345',
      '土方单位:宏达土方',
      '工单:LXD0007178000000042',
      '价    格：300元',
    ])
    expect(texts(second).filter((text) => text?.includes('*'))).toEqual(['***', '***', '工单:***'])
    expect(placeOf(second, '工单')).toEqual([180, 150])
    expect(texts(second)).toContain('第2联，共2联 (司机联)')
  })

  const tons = { carhopper: 0, in_weight: 20, out_weight: '32.5' }
  test.each<[string, string[], Changes, string, number]>([
    ['cubic metres take no line', ['calculate', 'price'], {}, '价    格', 260],
    ['weights take one', ['calculate', 'price'], { order: tons }, '价    格', 300],
    ['the net weight stands beside the plate', ['calculate'], { order: tons }, '(12.5吨)', 100],
    [
      'a long fleet takes two',
      ['carteam', 'price'],
      { order: { car_company: '车'.repeat(20) } },
      '价    格',
      340,
    ],
    ['an unknown column leaves its line empty', ['weather', 'price'], {}, '价    格', 300],
    ['a missing boss is a dash', ['carboss'], { order: { captain: undefined } }, '泥头车老板：-', 260],
    ['a long line stands below the stamp', ['outtime'], { order: { amount: 1 } }, '出场时间', 340],
  ])('%s', (_, columns, changes, text, y) => {
    expect(placeOf(own(columns, changes)[0], text)[1]).toBe(y)
  })

  test('a site can have its own labels', () => {
    const labels = {
      x: [
        { key: 'price', title: '价格', customField: '运费' },
        { key: 'driver', title: '司机名' },
        { key: 'printtime', title: '第_次打印' },
      ],
    }
    const [copy] = own(['price', 'driver', 'work', 'printtime'], { order: { amount: 1 } }, labels)
    expect(texts(copy).slice(-3)).toEqual(['运    费：300元', '司 机 名：', '第2次打印：2026-03-12 10:00:00'])
    expect(placeOf(copy, '第2次打印：')[1]).toBe(380)
  })
})
