/*
 * Plays through what should become of a fuel order when its request fails. A simulated server
 * saves orders and lists them, and each story sends one or more orders with a chosen fate. Then
 * three things are compared: what the caller was told, how many create requests were counted, and
 * which plates are still kept as unsaved. The main rule is that an order whose answer was lost
 * must first be looked for in the server's list, so that no fuel is booked twice.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { fuelOf } from '../../../sim/endpoints/oil/world'
import { simulate } from '../../../sim/testPlatform'
import { Role } from '@/utils/roles'
import { useUserStore } from '@/store/user'
import type { SentOrder } from './orders'
import { useOilStore } from '.'

const CREATE = '/oilapi/Oilorder/create'
const LIST = '/oilapi/Oilorder/list'

/** What happens to a request: its answer is lost, or it never reaches the server, or the server refuses. */
type Fate = 'fine' | 'answer lost' | 'request lost' | 'refused'

async function atStation() {
  const platform = simulate({ role: Role.oilAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilAdmin)
  useOilStore().MU_selectedOilpro({ id: 501, title: '南坪加油站' })

  // Both handlers below read these two variables when a request arrives, so send has to set them
  // before it calls the store.
  let fate: Fate = 'fine'
  let list: 'fine' | 'lost' | 'refused' = 'fine'
  platform.on(CREATE, async (_order, usual) => {
    if (fate === 'refused') return { status: -1, errmsg: '库存不足' }
    // With 'answer lost' the usual handler runs first, so the order is saved before the error is
    // thrown. With 'request lost' it is skipped and nothing is saved. The caller sees the same
    // 'Network Error' both times.
    const reply = fate === 'request lost' ? undefined : await usual()
    if (fate !== 'fine') throw new Error('Network Error')
    return reply
  })
  platform.on(LIST, (_query, usual) => {
    if (list === 'lost') throw new Error('Network Error')
    // A refusal is a normal answer with a status of -1, while a lost one rejects; the store has to
    // stop at both.
    return list === 'refused' ? { status: -1, errmsg: '请稍后再试' } : usual()
  })

  // The photo path and the time depend on the plate alone, so sending A again gives an order with
  // the same marks, even with other litres. The last two digits of the plate serve as seconds:
  // 粤B00011 gives 08:00:11.
  const order = (plate: string, litres = '50'): SentOrder => ({
    userId: useUserStore().info.id,
    manage_user_id_FK: useUserStore().info.id,
    oilproject_id_FK: 501,
    carnumber_type: 0,
    oilcar_plate_number: plate,
    oil_amount: litres,
    gun_img_path: `photo of ${plate}`,
    timestamp: `2026-12-20 08:00:${plate.slice(-2)}`,
  })
  const isOurs = ({ params }: { params?: unknown }) =>
    (params as SentOrder).gun_img_path?.startsWith('photo of')
  return {
    ...platform,
    order,
    /** Resolves with the litres that are saved, or with the failure. */
    async send(sent: SentOrder, next: Fate = 'fine', nextList: typeof list = 'fine') {
      fate = next
      list = nextList
      // Failures are turned into plain text, so a story can list successes and failures side by
      // side: errmsg for a refusal, message for a network error.
      return useOilStore()
        .AC_oilOrderCreate(sent)
        .then(
          ({ oil_amount }) => oil_amount,
          (failure) => failure.errmsg ?? failure.message,
        )
    },
    /** Other trucks, after those so far. */
    sellTo(trucks: number) {
      const { orders } = fuelOf(platform.world)
      // Copies of the first order are put in front of it, which moves a saved order 300 places
      // down the list. Their photo path is blank, so they can't be taken for ours.
      orders.unshift(...Array.from({ length: trucks }, () => ({ ...orders[0], gun_img_path: '' })))
    },
    // The expected counts leave out an order that was lost on its way or refused: A lost and then
    // sent again counts as 1.
    requests: () => platform.calls(CREATE).filter(isOurs).length,
    unsaved: () => useOilStore().unsavedOrders.map((one) => one.oilcar_plate_number),
    // A fresh Pinia forgets all state in memory, so an order that is still there afterwards must
    // have been stored elsewhere.
    restart: () => setActivePinia(createPinia()),
  }
}

type Station = Awaited<ReturnType<typeof atStation>>
const [A, B] = ['粤B00011', '粤B00022']
const lost = 'Network Error'

/**
 * Each story has a title, the steps, the results told to the caller, the number of create requests
 * and the plates left unsaved.
 */
const stories: [string, (at: Station) => Promise<unknown[]>, unknown[], number, string[]][] = [
  ['a saved order is not kept', async (at) => [await at.send(at.order(A))], ['50'], 1, []],
  [
    'one whose answer was lost is found, and not sent again',
    async (at) => [await at.send(at.order(A), 'answer lost'), await at.send(at.order(A))],
    [lost, '50'],
    1,
    [],
  ],
  [
    'one that never arrived is sent again',
    async (at) => [await at.send(at.order(A), 'request lost'), await at.send(at.order(A))],
    [lost, '50'],
    1,
    [],
  ],
  [
    'nothing is sent while nobody can tell whether it has arrived',
    async (at) => [await at.send(at.order(A), 'answer lost'), await at.send(at.order(A), 'fine', 'lost')],
    [lost, lost],
    1,
    [A],
  ],
  [
    'nor if the server refuses to tell',
    async (at) => [await at.send(at.order(A), 'answer lost'), await at.send(at.order(A), 'fine', 'refused')],
    [lost, '请稍后再试'],
    1,
    [A],
  ],
  [
    'one that was saved is found among the many since',
    async (at) => {
      const told = await at.send(at.order(A), 'answer lost')
      at.sellTo(300)
      return [told, await at.send(at.order(A))]
    },
    [lost, '50'],
    1,
    [],
  ],
  [
    'a change counts if the first version has not arrived',
    async (at) => [await at.send(at.order(A), 'request lost'), await at.send(at.order(A, '60'))],
    [lost, '60'],
    1,
    [],
  ],
  [
    'otherwise the caller learns that the first version is saved',
    async (at) => [await at.send(at.order(A), 'answer lost'), await at.send(at.order(A, '60'))],
    [lost, '50'],
    1,
    [],
  ],
  [
    'a refused one stays too, beside the next truck',
    async (at) => [await at.send(at.order(A), 'refused'), await at.send(at.order(B))],
    ['库存不足', '50'],
    1,
    [A],
  ],
  [
    'and so does one after a restart of the app',
    async (at) => {
      const told = [await at.send(at.order(A), 'answer lost')]
      at.restart()
      // The unsaved plate is read before the order is sent again, because a successful send
      // removes it.
      return [...told, at.unsaved()[0], await at.send(at.order(A))]
    },
    [lost, A, '50'],
    1,
    [],
  ],
]

test.each(stories)('%s', async (_, act, told, requests, unsaved) => {
  const at = await atStation()
  expect(await act(at)).toEqual(told)
  expect([at.requests(), at.unsaved()]).toEqual([requests, unsaved])
})

test('an order is kept before it is answered, and prints its ticket once', async () => {
  const { hold, order, unsaved, calls } = await atStation()
  // Holds back the server's answer, so the checks below see the order while it is still being
  // saved.
  const release = hold(CREATE)
  const saving = useOilStore().AC_oilOrderCreate(order(A))
  expect([unsaved(), useOilStore().isAwaited(order(A)), useOilStore().isAwaited(order(B))]).toEqual([
    [A],
    true,
    false,
  ])
  release()
  await saving
  await flushPromises()
  // The action doesn't wait for the printer, so the ticket may come after the order has been
  // saved.
  await vi.waitFor(() => expect(calls('Print')).toHaveLength(1))
  expect(useOilStore().isAwaited(order(A))).toBe(false)
})
