/*
 * Runs both ways of printing a release ticket against a simulated phone: at once from the phone's
 * own order, and again from the server's. The checks look at what reached the printer, as text,
 * and at the toast that explains why nothing did.
 */
import { expect, test, vi } from 'vitest'
import type { TicketOrder } from '@/api/endpoints/order'
import type { SiteConfig } from '@/utils/config'
import { simulate } from '../../sim/testPlatform'
import { printOrderTicket, reprintOrderTicket } from './printTicket'

/**
 * No shift is given, so it has to come from the exit time. Ten past two at night on 12 March
 * belongs to the night shift that began on the 11th, hence 晚班(3月11日) below.
 */
const order: TicketOrder = {
  order_sn: 'LXD7',
  car_plate_number: '粤B12345',
  finish_time: '2026-03-12 02:10:00',
}

/**
 * Copies the configuration and its `print` part before changing them, so the shared one on
 * `window` stays as it was for the next test. `more` replaces whole top-level keys.
 */
const siteWith = (print: Partial<SiteConfig['print']> = {}, more: Partial<SiteConfig> = {}) => {
  const site = window.initProjectConifg
  return { siteConfig: { ...site, print: { ...site.print, ...print }, ...more } }
}

const toast = () => document.querySelector('.van-toast')?.textContent

/** What the printer got, as text. */
const printed = ({ calls }: ReturnType<typeof simulate>) =>
  [...calls('Print'), ...calls('NewPrint')].map(({ params }) => JSON.stringify(params))

test.each([0, '0', ''])('a site with %j copies prints nothing', async (printCount) => {
  const phone = simulate()
  expect(printOrderTicket(order, siteWith({ printCount }))).toBe(false)
  await vi.waitFor(() => expect(toast()).toBe('App配置不打印'))
  expect(printed(phone)).toEqual([])
})

test('a release prints at once, with the shift that its time tells', () => {
  const phone = simulate()
  // Printing a release is synchronous, so the printer's calls can be checked without waiting.
  printOrderTicket(order, siteWith())
  expect(printed(phone)).toEqual([expect.stringContaining('晚班(3月11日)')])
})

test('a site with its own layout has it printed', () => {
  const phone = simulate()
  // There are column lists for three copies but a print count of 2, so two tickets are expected.
  const own = { printTemplate: { definePrintTemplate: '1' }, checkedPrintData: { a: ['sn'], b: [], c: [] } }
  printOrderTicket(order, siteWith({ printCount: 2 }, own))
  expect(phone.calls('Print')).toEqual([])
  expect(phone.calls('NewPrint')).toMatchObject([{ params: { data: [{}, {}] } }])
})

test('an unknown layout is told to the caller', () => {
  simulate()
  // `printOrderTicket` catches nothing, so the error reaches its caller. `reprintOrderTicket`
  // would turn it into a message instead.
  expect(() => printOrderTicket(order, siteWith({ print_type: 7 }))).toThrow()
})

const signed = (img_paths: string) => ({ ...order, amount: 1, ext_related: { img_paths } })
// The columns are the title, the order, the status of the signature's download, the text expected
// on the ticket and the number of downloads. An order that names no signature is printed without a
// download; one whose download fails is not printed at all.
test.each([
  ['with its signature', signed('{"manageSign":"sign/7.jpg"}'), '0', 'SIGNATURE', 1],
  ['without one', signed('{}'), '0', '第2次打印', 0],
  ['with the day on which its night shift began', { ...order, work_type: 1 }, '0', '晚班(3月11日)', 0],
  ['not while the signature is missing', signed('{"manageSign":"sign/7.jpg"}'), '1', undefined, 1],
])('a stored order is printed %s', async (_, data, status, content, downloads) => {
  const phone = simulate()
  phone.on('/api/order/print', () => ({ status: 0, data }))
  phone.on('downloadBase64', () => ({ status, data: { base64: 'SIGNATURE' } }))
  await reprintOrderTicket({ id: 7, projectId: 1 }, siteWith())
  expect(printed(phone)).toEqual(content ? [expect.stringContaining(content)] : [])
  expect(phone.calls('downloadBase64')).toHaveLength(downloads)
})

// The refusal shows the server's own message, while a missing order and a missing plate share one.
// The download is set to fail in all rows, but only the signature's row gets as far as asking for
// it.
test.each([
  ['the server refuses', () => ({ status: 1, errmsg: '无权打印' }), '无权打印'],
  ['the order is missing', () => ({ status: 0, data: null }), '无法打印 ,工单号或者车牌缺失'],
  ['the signature is missing', () => ({ status: 0, data: signed('{"manageSign":"7"}') }), '打印失败'],
  ['the plate is missing', () => ({ status: 0, data: { order_sn: 'LXD7' } }), '无法打印 ,工单号或者车牌缺失'],
])('says why nothing is printed: %s', async (_, reply, message) => {
  const phone = simulate()
  phone.on('/api/order/print', reply)
  phone.on('downloadBase64', () => ({ status: '1' }))
  await reprintOrderTicket({ id: 7 }, siteWith())
  await vi.waitFor(() => expect(toast()).toBe(message))
  expect(printed(phone)).toEqual([])
})

test('says that there is no network', async () => {
  simulate({ network: 'off' })
  await reprintOrderTicket({ id: 7 }, siteWith())
  await vi.waitFor(() => expect(toast()).toBe('网络信号差，请检查!'))
})
