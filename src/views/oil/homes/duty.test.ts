/*
 * Runs the attendant's home against the simulated server and checks when he may enter a station as
 * he goes on and off duty. The tests hold back the answers to a change of duty or to the station
 * list, move between pages meanwhile, and then release them in a chosen order. What they look at
 * is which stations were asked for, how often the list was read, and what the cards and the store
 * say.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import { isOnDuty } from '@/store/oil/duty'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OilAdminHomePage from './OilAdminHomePage.vue'

// Each test attaches an app to the document; unmounting it keeps it from reacting during the next
// test.
enableAutoUnmount(afterEach)

const LIST = '/oilapi/oilorder/oilProjectList'
const GO = '/oilapi/OilProject/managerGoToWork'
const OFF = '/oilapi/OilProject/managerGoOffWork'
const [A, B] = [501, 502]
const titles: Record<number, string> = { [A]: '南坪加油站', [B]: '龙岗中心油站' }

/** An attendant's home, with the simulator's two stations. */
async function openHome() {
  const platform = simulate({ role: Role.oilAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilAdmin)
  // Those that he asks for, answered or not.
  const duties: number[] = []
  // Resolved at first, so changes of duty are answered without delay until `holdDuty` replaces it.
  let going = Promise.resolve()
  // The station is noted when the request arrives, before the wait, so `duties` also shows
  // requests still unanswered.
  platform.on(GO, (sent, usual) => {
    duties.push((sent as { projectId: number }).projectId)
    return going.then(usual)
  })
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'oilAdminHome', component: OilAdminHomePage },
      { path: '/:other(.*)', name: 'other', component: { render: () => null } },
    ],
  })
  await router.push('/')
  const app = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  const card = (station: number) => app.findAll('article').find((one) => one.text().includes(titles[station]))
  // The cards come with the first list, so no test starts before both stations can be tapped.
  await vi.waitFor(() => expect(card(A) && card(B)).toBeTruthy())

  return {
    ...platform,
    router,
    card,
    // Flushing lets the page act on the tap, but doesn't wait for an answer that is held back.
    tap: (station: number) => card(station)!.trigger('click').then(flushPromises),
    goHome: () => router.push('/').then(flushPromises),
    isHome: () => router.currentRoute.value.path === '/',
    duties,
    // The handler reads `going` as each request arrives, so this must be called before the tap
    // whose answer it should delay. The function returned lets the answer through.
    holdDuty() {
      let release = () => {}
      going = new Promise((resolve) => (release = resolve))
      return release
    },
    // The loading toast is excluded, so only a message to the user is read, or undefined if there
    // is none.
    toast: () => document.querySelector('.van-toast:not(.van-toast--loading)')?.textContent,
  }
}

/**
 * Goes through the store rather than a button, so it works from whichever page is open.
 */
const goOff = () => useOilStore().AC_oilAdminOffWork({ ...asker(), projectId: A })

test('on duty at one station, he is refused at another, though the server has not answered yet', async () => {
  const { tap, goHome, holdDuty, duties, isHome, toast, card, calls } = await openHome()
  const goesToWork = holdDuty()
  await tap(A)
  await goHome()
  await tap(B)
  // Only A was asked for: B is refused on the device, without a request, and he stays on the home.
  expect([duties, isHome(), toast()]).toEqual([[A], true, '您正在油站上班，不能进入其它油站'])
  // The list is read after the change of duty, so it can't undo it.
  expect(calls(LIST)).toHaveLength(1)
  goesToWork()
  await vi.waitFor(() => expect(calls(LIST)).toHaveLength(2))
  await flushPromises()
  expect(card(A)!.text()).toContain('上班中')
})

test('after going off duty, another station opens at once, and a list from before changes nothing', async () => {
  const { tap, goHome, hold, duties } = await openHome()
  await tap(A)
  // Must come before the request below, which is sent while he is on duty and answered only after
  // he has left. If its rows were then taken over, B could be refused.
  const release = hold(LIST)
  const late = useOilStore().AC_getOilProjectList(asker())
  await flushPromises()
  await goOff()
  release()
  await late
  // This hold isn't released, so B has to open from what is already known.
  hold(LIST)
  await goHome()
  await tap(B)
  expect(duties).toEqual([A, B])
})

test('going off duty waits for going on duty, so that the server hears of them in turn', async () => {
  const { tap, holdDuty, calls } = await openHome()
  const goesToWork = holdDuty()
  await tap(A)
  const off = goOff()
  await flushPromises()
  // The request to leave hasn't gone out although promises were flushed; it waits for the answer
  // to the first.
  expect(calls(OFF)).toEqual([])
  goesToWork()
  await off
  expect(useOilStore().projectList.some(isOnDuty)).toBe(false)
})

test('after a slow end of duty the stations are there, also if the app was reloaded meanwhile', async () => {
  const { router, goHome, hold, card } = await openHome()
  await router.push('/other')
  // An empty list stands for the state after a reload, so the cards must come from a new answer.
  useOilStore().projectList = []
  const release = hold(OFF)
  const off = goOff()
  await goHome()
  release()
  await off
  await vi.waitFor(() => expect(card(A) && card(B)).toBeTruthy())
})

test('where the server has refused him, he is not on duty once the list has come', async () => {
  const { tap, goHome, on, card, duties } = await openHome()
  // This handler doesn't write to `duties`, which is why that list is empty at the end and the
  // selected station is checked instead.
  on(GO, () => ({ status: -1, errmsg: '无权限' }))
  await tap(A)
  await goHome()
  // The tap alone may show him on duty; the list read on return has to correct that before B is
  // tried.
  await vi.waitFor(() => expect(card(A)!.text()).not.toContain('上班中'))
  await tap(B)
  expect(useOilStore().selectedOil.id).toBe(B)
  expect(duties).toEqual([])
})

test('a double tap opens the station without waiting for another list', async () => {
  const { card, calls, router } = await openHome()
  // Both clicks are sent before either is awaited, so the second meets the first still under way.
  await Promise.all([card(A), card(A)].map((one) => one!.trigger('click')))
  await vi.waitFor(() => expect(router.currentRoute.value.path).toContain('ProjectView'))
  // The single list request is the one from opening the home.
  expect([calls(GO), calls(LIST)].map((all) => all.length)).toEqual([1, 1])
})

test('without a change of duty, a return shows the stations at once, and they open while the list loads', async () => {
  const { tap, goHome, hold, card, router, duties } = await openHome()
  await tap(A)
  await goHome()
  // Waits until the list itself has him on duty, so that the next return involves no change of
  // duty.
  await vi.waitFor(() => expect(useOilStore().projectList[0].work_status).toBe(3))
  await router.push('/other')
  // Never released, so both the cards and the tap have to manage with the rows kept in the store.
  hold(LIST)
  await goHome()
  expect(card(B)).toBeTruthy()
  await tap(A)
  // Entering the same station again asks for duty again, hence A twice.
  expect(duties).toEqual([A, A])
})
