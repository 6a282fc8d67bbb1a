/*
 * Checks the stock page of a station whose attendants record the orders, when answers are late or
 * lost or the day changes. `openStock` signs in a boss, selects a station and mounts the page; its
 * helpers switch the material, fill in the form and book.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { dayText } from '@/utils/time'
import { simulate } from '../../../../sim/testPlatform'
import OilStockPage from './OilStockPage.vue'

enableAutoUnmount(afterEach)
afterEach(() => void vi.useRealTimers())

async function openStock() {
  const platform = simulate({ role: Role.oilBoss })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilBoss)
  // Has to precede mounting: the stock book takes the station's id from the store for its
  // requests.
  useOilStore().MU_selectedOilpro({ id: 501, title: '南坪加油站' })
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', name: 'oldOilStock', component: OilStockPage }],
  })
  await router.push('/')
  const page = mount(RootView, { global: { plugins: [router] } })
  await vi.waitFor(() => expect(page.text()).toContain('库存油量'))
  // Looked up on each call, because switching the material may replace the elements.
  const fields = () => [page.get<HTMLInputElement>('input'), page.get<HTMLTextAreaElement>('textarea')]
  return {
    ...platform,
    async open(material: '油' | '尿素') {
      const tabs = page.findAll('[role=tab]')
      await tabs.find((one) => one.text() === material)!.trigger('click')
      await vi.waitFor(() => expect(page.text()).toContain(`库存${material === '油' ? '油量' : material}`))
    },
    // Puts the same text into the amount and the remark, which is why `typed` gives pairs such as
    // ['8', '8'].
    type: (text: string) => Promise.all(fields().map((field) => field.setValue(text))),
    typed: () => fields().map(({ element }) => element.value),
    book: () =>
      page
        .findAll('button')
        .find((one) => one.text() === '确定')!
        .trigger('click'),
  }
}

test('a late answer for fuel leaves what is typed for urea meanwhile', async () => {
  const { hold, open, type, typed, book } = await openStock()
  await open('尿素')
  await open('油')
  await type('50')
  // Fuel is booked with 50, then 8 is typed for urea before the answer comes. Clearing the form on
  // that answer must not touch the 8.
  const release = hold('/oilapi/OilStock/changeStock')
  await book()
  await open('尿素')
  await type('8')
  release()
  await vi.waitFor(() => expect(document.body.textContent).toContain('入库成功'))
  await flushPromises()
  expect(typed()).toEqual(['8', '8'])
})

test('what is booked after midnight is in the list', async () => {
  const { calls, type, book } = await openStock()
  const tomorrow = dayjs().add(1, 'day').toDate()
  // Fakes the date alone; timers keep running, so the waiting in the page and the test still
  // works. The page was opened a day earlier, so an end date fixed at opening would leave the new
  // booking out of the list.
  vi.useFakeTimers({ toFake: ['Date'], now: tomorrow })
  await type('50')
  await book()
  await vi.waitFor(() =>
    expect(calls('/oilapi/OilStock/inList').pop()!.params).toMatchObject({ endDate: dayText(tomorrow) }),
  )
})

test('after a lost answer for fuel, only fuel is asked about', async () => {
  const { on, calls, open, type, book } = await openStock()
  const url = '/oilapi/OilStock/changeStock'
  await open('尿素')
  await open('油')
  on(url, async (sent, usual) => {
    // The booking is carried out before the error is thrown: the platform has it, and only the
    // answer is lost.
    const reply = await usual()
    if ((sent as { material_type: number }).material_type === 0) throw new Error('Network Error')
    return reply
  })
  // The numbers are the requests so far. Fuel sends the first and loses its answer, urea sends the
  // second without a question, and fuel again sends none until the question is answered.
  for (const [material, sent] of [
    ['油', 1],
    ['尿素', 2],
    ['油', 2],
  ] as const) {
    await open(material)
    await type('50')
    await book()
    await flushPromises()
    expect(calls(url)).toHaveLength(sent)
  }
  expect(document.body.textContent).toContain('上次提交没有收到答复')
})
