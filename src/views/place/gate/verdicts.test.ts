/*
 * Checks the refusals of scanned tickets word for word, where undefined means that the ticket is
 * taken.
 */
import { expect, test } from 'vitest'
import type { SiteOrder } from '@/api/endpoints/order'
import type { SoilTicket } from '@/api/endpoints/place'
import { siteTicketRefusal, soilTicketRefusal, type Refusal } from './verdicts'

/**
 * Joins a dialog's plain and coloured parts into one text, so that dialogs and toasts compare
 * alike.
 */
const wordsOf = (refusal?: Refusal) =>
  typeof refusal === 'object'
    ? [refusal.text]
        .flat()
        .map((part) => (typeof part === 'string' ? part : part.text))
        .join('')
    : refusal

/**
 * `id` is that of the site that issued the ticket. It is a number here and a text in the call, and
 * 701 must still match "701".
 */
const ticket = (status: number | string, id = 701): SoilTicket => ({
  ...{ id: 1, status, batch_number_FK: '007', ticket_number: 3, used_time: '10:00' },
  batch_fk: { batch_number: '007', count: 50, muck_place_fk: { id, title: '东湖' } },
})

// The last row is both used and foreign: the foreign site has to be named first.
test.each([
  [ticket('1'), undefined],
  [null, '扫描有误，请扫描正确的土票二维码'],
  [ticket(9), '扫描有误，请扫描正确的土票二维码'],
  [ticket(-1), '该土票已被作废'],
  [ticket(2), '该土票已于10:00被使用\n使用项目：-\n土票批次：007\n票码：3/50\n扫码管理员：-'],
  [ticket(1, 702), '该土票为东湖土票，非本渣土场土票，请重新核对'],
  [ticket(2, 702), '该土票为东湖土票，非本渣土场土票，请重新核对'],
])('soil ticket %#', (scanned, words) => expect(wordsOf(soilTicketRefusal(scanned, '701'))).toBe(words))

const unloaded = { create_time: '10:00', muck_place: { title: '东湖' } }

// In the last row the disabled function outweighs the unloading already recorded.
test.each([
  [1, undefined, undefined],
  [1, unloaded, '该小票已于 10:00 完成卸土\n卸土项目：东湖\n扫码管理员：-'],
  [0, unloaded, '工地未开启扫描小票卸土功能'],
])('site ticket %#', (work_order_ticket_for_unloading_soil, muckplace_unloading, words) => {
  const order = { work_order_ticket_for_unloading_soil, muckplace_unloading } as SiteOrder
  expect(wordsOf(siteTicketRefusal(order))).toBe(words)
})
