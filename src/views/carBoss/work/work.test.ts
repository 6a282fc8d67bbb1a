/*
 * Tests the rules for a boss's work switches and a driver's supplementary trip, then sends such
 * trips against a simulated platform. The first three tests run pure functions over tables of
 * input. The others start with `openApplication`, which signs in a driver, selects a car and
 * mounts the form behind a memory router. They then add photos, submit, and read the recorded
 * calls to see what went out.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { blankTrip, faultOf, filterNumber } from './extraTrip'
import { useExtraTrip } from './useExtraTrip'
import { recordOf, switchesOf } from './workConfig'

// Pages mounted in one test are unmounted before the next, so a leftover form can't react to a
// later simulation.
enableAutoUnmount(afterEach)

// A round trip through `switchesOf` and `recordOf`. Missing or broken JSON counts as all off:
// '{"price' comes back as '{"price":"0","ml":"0"}'. Number 1 and text '1' both mean on.
test.each([
  [{ is_photo: '0' }, '0', '{"price":"0","ml":"0"}'],
  [{ is_photo: 1, config: '{"ml":"1","price":"0"}' }, '1', '{"price":"0","ml":"1"}'],
  [{ is_photo: 0, config: '{"price' }, '0', '{"price":"0","ml":"0"}'],
])('the configuration %j is saved again as %s, %s', (read, is_photo, config) => {
  expect(recordOf(switchesOf(read))).toEqual({ is_photo, config })
})

test('an amount is kept while it is typed', () => {
  // Extra decimals are cut, not rounded: '12.345' gives '12.34'. Only the first point counts, so
  // '1.2.3' becomes '1.23', and a leading point is dropped.
  const typed = ['12.345', '.5', '1.2.3', '1..2', '007', '00.5', '0.05', '0', '1a0']
  expect(typed.map(filterNumber)).toEqual(['12.34', '5', '1.23', '1.2', '7', '0.5', '0.05', '0', '10'])
})

/**
 * A complete trip. Each row below spoils some fields of a copy, so the fault found comes from that
 * row alone.
 */
const whole = { ...blankTrip(), head: '1', end: '4', price: '1', ml: '1', photos: [{ url: '', path: 'a' }] }

// Rows with two faults fix the order of the checks: head, end, price, ml, photos. The limits show
// in pairs: a price of 99999.99 passes and 100000 does not, an ml of 0.1 passes and 0.09 does not.
test.each([
  [blankTrip(), 'head'],
  [{ end: '', price: '' }, 'end'],
  [{ price: '', ml: '' }, 'price'],
  [{ price: '0.' }, 'price'],
  [{ price: '100000' }, 'price'],
  [{ ml: '0.09', photos: [] }, 'ml'],
  [{ ml: '10000' }, 'ml'],
  [{ photos: [] }, 'photos'],
  [{ price: '99999.99', ml: '0.1' }, undefined],
])('an application with %j is held up by %s', (changed, field) => {
  expect(faultOf({ ...whole, ...changed }, { price: true, ml: true })?.field).toBe(field)
})

async function openApplication() {
  const sim = simulate({ role: Role.driver })
  await useUserStore().GetInfo()
  useDriverStore().MU_set_selectedData({ car: { car_plate_number: '粤B1' }, boss_info: { id: 2 } })
  // Assigned inside the `setup` of the routed component, so it is set only once the page is
  // mounted.
  let form!: ReturnType<typeof useExtraTrip>
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', component: { render: () => null } },
      { path: '/trip', component: { setup: () => void (form = useExtraTrip()), render: () => null } },
    ],
  })
  await router.push('/trip')
  mount(RouterView, { global: { plugins: [router] } })
  await flushPromises()
  Object.assign(form.trip.value, { head: '1', end: '4' })
  return { ...sim, ...form, router }
}

test('only a photo that the phone has not uploaded is uploaded with the application', async () => {
  const { on, calls, trip, takePhoto, submit } = await openApplication()
  // The second photo comes without a path, which stands for one that the phone has not uploaded.
  for (const path of ['uploaded.png', '']) {
    on('pickPhoto', () => ({ status: '0', data: 'data:image/png;base64,AA', path }))
    trip.value.photos.push((await takePhoto())!)
  }
  void submit()
  await vi.waitFor(() => expect(calls('/api/driver/overLoading')).toHaveLength(1))

  // The path is empty when the phone answers, so it is read from the form only after the
  // application has gone out. The same path must appear in the upload and in `img`.
  const { path } = trip.value.photos[1]
  const [{ params }] = calls('/api/driver/overLoading')
  await vi.waitFor(() => expect(calls('uploadPic')).toMatchObject([{ params: { path } }]))
  expect(params).toMatchObject({ img: `uploaded.png,${path}` })
  expect(Object.keys(params as object).join()).not.toMatch(/price|mileage/)
})

test('without a position nothing is sent, and the driver is told', async () => {
  const { on, calls, trip, submit, sending } = await openApplication()
  trip.value.photos = whole.photos
  on('GetLocationInfo', () => ({ status: '1' }))
  await submit()
  await vi.waitFor(() => expect(document.body.textContent).toContain('定位失败，请重试'))
  expect([calls('/api/driver/overLoading'), sending.value]).toEqual([[], false])
})

test('who goes back while the phone looks for his position has sent his trip all the same', async () => {
  const { hold, calls, trip, submit, router } = await openApplication()
  trip.value.photos = whole.photos
  // The position stays unanswered until `release` is called, so the form is already gone when it
  // arrives.
  const release = hold('GetLocationInfo')
  void submit()
  await router.push('/')
  release()
  await vi.waitFor(() => expect(calls('/api/driver/overLoading')).toHaveLength(1))
})
