/*
 * Opens the page for declaring a refuelling while its list of companies fails, and checks that the
 * sheet gives the reason and recovers after a retry. The same steps run for a request that never
 * gets through and for one that the server turns down.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import RefuelingDeclarationPage from './RefuelingDeclarationPage.vue'

enableAutoUnmount(afterEach)

const COMPANIES = '/diggerapi/digger/getCompanyList'
const refusal = { status: -1, errmsg: '系统繁忙' }

/**
 * A lost request rejects and shows the general network message, while a refusal is a normal answer
 * whose own `errmsg` must appear.
 */
const outcomes: [string, () => unknown, string][] = [
  ['lost', () => Promise.reject(new Error('Network Error')), '网络信号差，请检查!'],
  ['refused', () => refusal, refusal.errmsg],
]

test.each(outcomes)(
  'a list of refuelling companies that was %s says so, and can be asked again',
  async (_, answer, text) => {
    const { on } = simulate({ role: Role.diggerDriver })
    await useUserStore().GetInfo()
    useUserStore().SET_SELECTED_ROLE(Role.diggerDriver)
    on(COMPANIES, answer)
    const router = createRouter({
      history: createMemoryHistory(),
      routes: [{ path: '/', name: 'own', component: RefuelingDeclarationPage }],
    })
    await router.push('/')
    const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
    // The sheet is looked up in the document rather than in the wrapper, hence the mount on
    // `document.body`.
    const sheet = () => document.querySelector('[role=dialog]')?.textContent

    // Triggering a click on a missing input throws, so this repeats until the page has rendered
    // it.
    await vi.waitFor(() => page.find('input').trigger('click'))
    await vi.waitFor(() => expect(sheet()).toContain(text))
    // The usual answer must be back before the retry button is pressed, or the second request
    // would fail too.
    on(COMPANIES, (_query, usual) => usual())
    const retry = [...document.querySelectorAll('button')].find((button) => button.textContent === '重试')
    retry!.click()
    await vi.waitFor(() => expect(sheet()).toContain('粤海油品配送'))
  },
)
