/*
 * Checks that adjusting a station's prices neither overwrites another's change nor loses what was
 * saved, and that a late answer doesn't disturb a dialog opened since. `openPrices` gives the
 * simulated stations the same prices, mounts the page inside the root view and waits for its
 * cards. Its `adjust` works the dialog as a boss would, and `sent` gives the pairs of prices that
 * reached the platform.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import type { FeeHikeChange } from '@/api/endpoints/oil'
import RootView from '@/shell/RootView.vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { fuelOf } from '../../../../sim/endpoints/oil/world'
import { simulate } from '../../../../sim/testPlatform'
import PriceAdjustmentPage from './PriceAdjustmentPage.vue'

enableAutoUnmount(afterEach)

const READ = '/oilapi/oilorder/getSettingFeeHikeLists'
const SAVE = '/oilapi/oilorder/setFeeHike'

/** A boss looks at the prices of 南坪加油站 and 龙岗中心油站: 7.15 with a card, 7.45 without. */
async function openPrices() {
  const platform = simulate({ role: Role.oilBoss })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilBoss)
  const { stations } = fuelOf(platform.world)
  // Set before the page is mounted, so that its first reading already brings these prices.
  for (const station of stations)
    station.fee_hike = { title: '0#柴油', listing_price: '7.62', deal_price: '7.15', external_price: '7.45' }

  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/', name: 'home', component: { render: () => null } },
      { path: '/prices', name: 'priceAdjustment', component: PriceAdjustmentPage },
    ],
  })
  await router.push('/prices')
  const app = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  const card = (title: string) => app.findAll('article').find((one) => one.text().includes(title))!
  await vi.waitFor(() => expect(card('龙岗中心油站')).toBeTruthy())

  // Looked up in the whole document and anew on each call, so that a test sees the dialog that is
  // there at that moment.
  const dialog = () => document.querySelector('.van-dialog')
  return {
    ...platform,
    stations,
    router,
    card,
    dialog,
    // Prices go to the inputs by position, deal price first. A price left out leaves its input
    // untouched, so `adjust(title, '7.05')` changes the deal price alone.
    async adjust(title: string, ...prices: (string | undefined)[]) {
      await card(title).find('.van-cell').trigger('click')
      await flushPromises()
      const inputs = dialog()!.querySelectorAll('input')
      prices.forEach((price, place) => {
        // Setting `value` from a script fires no event, so the page would not notice the new text
        // without this one.
        if (price) Object.assign(inputs[place], { value: price }).dispatchEvent(new Event('input'))
      })
      await flushPromises()
      ;[...dialog()!.querySelectorAll('button')].find((one) => one.textContent === '确定')!.click()
    },
    sent: () =>
      platform
        .calls(SAVE)
        .map(({ params }) => (params as { data: FeeHikeChange[] }).data[0])
        .map(({ dealPrice, externalPrice }) => [dealPrice, externalPrice]),
  }
}

test('a price that the boss leaves alone stays as another has set it meanwhile', async () => {
  const { stations, adjust, card, sent } = await openPrices()
  const station = stations.find(({ title }) => title === '龙岗中心油站')!
  // Changed on the platform after the page has read its list, so the card still holds 7.45. Saving
  // 7.05 must send 7.99 beside it; sending 7.45 would undo the other person's change.
  station.fee_hike = { ...station.fee_hike, external_price: '7.99' }
  await adjust('龙岗中心油站', '7.05')
  await vi.waitFor(() => expect(sent()).toEqual([['7.05', '7.99']]))
  await vi.waitFor(() => expect(card('龙岗中心油站').text()).toMatch(/7\.05.*7\.99/))
})

test.each([
  ['refused', () => ({ status: -1, errmsg: '系统繁忙' })],
  ['lost', () => Promise.reject(new Error('Network Error'))],
])('the saved prices stand on the card when the next reading is %s', async (_, fail) => {
  const { on, adjust, card, calls } = await openPrices()
  // The first reading has to succeed to fill the cards; only readings after a save fail. The new
  // prices can then come from nowhere but the save itself.
  on(READ, (_params, usual) => (calls(SAVE).length ? fail() : usual()))
  await adjust('龙岗中心油站', '7.05', '7.35')
  await vi.waitFor(() => expect(document.body.textContent).toContain('调价成功'))
  await flushPromises()
  expect(card('龙岗中心油站').text()).toMatch(/7\.05.*7\.35/)
  expect(card('南坪加油站').text()).toMatch(/7\.15.*7\.45/)
})

test('a late answer leaves the dialog of the next station open', async () => {
  const { hold, adjust, dialog, router, card } = await openPrices()
  // Holds the answer for the first station until the dialog of the second has been filled in. On
  // release the first card must take 7.05 while the dialog keeps 6.95.
  const release = hold(SAVE)
  await adjust('南坪加油站', '7.05')
  await router.push('/')
  await router.push('/prices')
  await adjust('龙岗中心油站', '6.95')
  release()
  await vi.waitFor(() => expect(card('南坪加油站').text()).toContain('7.05'))
  await flushPromises()
  expect(dialog()!.querySelector('input')!.value).toBe('6.95')
  // A closed dialog may stay in the document, hidden and with its value, so the check of the input
  // alone would not prove that it is open.
  expect(getComputedStyle(dialog()!).display).not.toBe('none')
})
