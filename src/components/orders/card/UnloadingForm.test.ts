/*
 * Runs the driver's unloading form against a simulated phone and server. The tests cover a late
 * position, a lost answer, a failed notice and a photo without a path. Those that send the form
 * take a photo first, then press the footer button and read the outcome from the requests or the
 * toast.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, onTestFinished, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import UnloadingForm from './UnloadingForm.vue'

function openForm() {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  return mount(UnloadingForm, {
    props: { order: { id: 1, order_sn: 'A', car_plate_number: '粤B1' } },
    global: { plugins: [router] },
  })
}

test.each([
  ['is taken', false, '深圳市'],
  ['leaves the picked place alone', true, '东莞市'],
])('a position that comes after its deadline %s', async (_, picks, city) => {
  const phone = simulate({ role: Role.driver })
  // Keeps the phone's position pending until `answer()` is called.
  const answer = phone.hold('GetLocationInfo')
  phone.on('selectAddress', () => ({
    status: '0',
    data: [{ province: '广东省', city: '东莞市', area: null }],
  }))
  vi.useFakeTimers()
  // Gives the later tests real timers again, even if an expectation here fails.
  onTestFinished(() => void vi.useRealTimers())
  const form = openForm()

  if (picks) await form.get('[role=button]').trigger('click')
  // The phone stays silent for a minute and answers only then. With a place already picked by
  // hand, 东莞市 must survive; without one, the late 深圳市 is still taken.
  await vi.advanceTimersByTimeAsync(60_000)
  answer()
  await vi.advanceTimersByTimeAsync(5000)
  expect(form.text()).toContain(`广东省${city}`)
  // The picked place has `area: null`, which must not end up as text in the address.
  expect(form.text()).not.toContain('null')
})

test('an unloading that has arrived although the answer got lost is not sent again', async () => {
  const { on } = simulate({ role: Role.driver })
  const order = { id: 1, order_sn: 'A', car_plate_number: '粤B1' }
  // The request fails, yet the order list already shows an unloading for this order. The form has
  // to notice that and disable its button.
  on('/api/car/carCountList', () => ({ status: 0, data: [{ ...order, order_unloading: { id: 2 } }] }))
  on('/api/muckorder/unloading', () => Promise.reject(new Error('Network Error')))
  const form = openForm()
  await takePhoto(form)
  await form.get('footer button').trigger('click')
  await vi.waitFor(() => expect(form.get('footer button').attributes('disabled')).toBeDefined())
  expect(document.querySelector('.van-toast__text')?.textContent).toBe('网络信号差，请检查!')
})

async function takePhoto(form: ReturnType<typeof openForm>) {
  await form.get('[aria-label=添加现场照片]').trigger('click')
  // The photo arrives asynchronously, so the form must not be sent before the button for viewing
  // it exists.
  await vi.waitFor(() => expect(form.find('[aria-label=查看现场照片]').exists()).toBe(true))
}

test('when only the notice fails, the driver still reads that his unloading is saved', async () => {
  const { on } = simulate({ role: Role.driver })
  const notify = vi.fn().mockRejectedValue(new Error('Network Error'))
  on('/api/muckorder/unloading', () => ({ status: 0 }))
  on('/api/pushnotify', notify)
  const form = openForm()
  await takePhoto(form)
  await form.get('footer button').trigger('click')
  await vi.waitFor(() => expect(notify).toHaveBeenCalledOnce())
  // Lets the rejection of the notice reach the form; otherwise the toast could be read before a
  // wrong message replaces it.
  await flushPromises()
  expect(document.querySelector('.van-toast__text')?.textContent).toBe('卸土成功')
})

test('a photo to which the phone gives no path is uploaded, and confirms the unloading', async () => {
  const { on, calls } = simulate({ role: Role.driver })
  on('pickPhoto', () => ({ status: '0', data: 'picture' }))
  const form = openForm()
  await takePhoto(form)
  await form.get('footer button').trigger('click')
  await vi.waitFor(() => expect(calls('/api/muckorder/unloading')).toHaveLength(1))
  await flushPromises()
  const [{ params }] = calls('/api/muckorder/unloading')
  // The upload's path must equal the `img` that the unloading was sent with, or the record would
  // point to a picture that doesn't exist.
  expect(calls('uploadPic')).toMatchObject([
    { params: { pic: 'picture', path: (params as { img: string }).img } },
  ])
})
