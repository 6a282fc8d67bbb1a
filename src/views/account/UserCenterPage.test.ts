/*
 * Mounts the user centre against a simulated platform and taps its freight cell while the driver's
 * details are delayed, failing or already known. The helper `open` prepares the platform, mounts
 * the page and hands back the tap together with the list of web pages opened so far. Both tests
 * then compare that list and the text of the document with what the driver should see.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { dropQuestion } from '@/components/sheets/question'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import UserCenterPage from './UserCenterPage.vue'

const DRIVER = '/api/trucking/driverInfo'
/** Is asked for with the driver's details. */
const PROFILE = '/terravo/api/user/findMoreInf'

enableAutoUnmount(afterEach)
// Questions and toasts are looked for in the text of the whole document, so one left over from an
// earlier test would distort the next.
afterEach(() => {
  dropQuestion()
  closeToast()
})

/** The user centre of a certified driver. */
async function open(prepare: (platform: ReturnType<typeof simulate>) => unknown) {
  const platform = simulate({ role: Role.driver })
  // This must come before the mount: the page asks for the details as it loads, and by then the
  // answer has to be held or cut.
  const prepared = prepare(platform)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: UserCenterPage }],
  })
  await router.push('/')
  const page = mount(UserCenterPage, { global: { plugins: [router] }, attachTo: document.body })
  // Once the profile has been requested, the request for the driver's details has gone out too, so
  // a tap now meets the state that the test prepared.
  await vi.waitFor(() => expect(platform.calls(PROFILE)).not.toEqual([]))
  await flushPromises()
  const freight = page.findAll('.van-cell').find((cell) => cell.text().includes('货运'))!
  // A function rather than a list, so that each expectation reads the calls made up to that
  // moment.
  const opened = () => platform.calls('openNewWebview').map(({ params }) => params)
  return { ...platform, prepared, opened, tap: () => freight.trigger('click') }
}

const freightPage = [{ url: expect.stringContaining('type=driverVertify') }]

test('a certified driver waits for his details, and is never told that he is not certified', async () => {
  // `hold` returns the function that releases the answer. Until it is called, the tap may neither
  // open the page nor show the warning.
  const { prepared: answer, opened, tap } = await open(({ hold }) => hold(DRIVER))
  await tap()
  expect(document.body.textContent).not.toContain('您还未认证')
  expect(opened()).toEqual([])
  ;(answer as () => void)()
  await vi.waitFor(() => expect(opened()).toEqual(freightPage))
})

test('after a failure his next tap asks again', async () => {
  const { on, cut, opened, tap } = await open((platform) => platform.cut(DRIVER))
  await tap()
  await vi.waitFor(() => expect(document.body.textContent).toContain('网络信号差'))
  expect(document.body.textContent).not.toContain('您还未认证')
  on(DRIVER, () => ({ status: 0, data: { auths: { third_audit_status: '2' } } }))
  await tap()
  await vi.waitFor(() => expect(opened()).toEqual(freightPage))
  // What is known of him holds from then on.
  cut(DRIVER)
  await tap()
  // The calls add up over the test, so the third tap shows as a second entry, although the request
  // would fail by now.
  await vi.waitFor(() => expect(opened()).toEqual([...freightPage, ...freightPage]))
})
