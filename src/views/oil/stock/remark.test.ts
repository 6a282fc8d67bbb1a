/*
 * Checks that a changed stock remark reaches both the list and the details page, whether the save
 * ends before or after the return to the list. The test goes from the list to a record, edits its
 * remark in the dialog, goes back, and opens the record again by its new remark.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import OilDetailsPage from '../details/OilDetailsPage.vue'
import OilStockPage from './OilStockPage.vue'

enableAutoUnmount(afterEach)

test.each(['before', 'after'])(
  'a new remark that is saved %s the return is in the list and in its record',
  async (when) => {
    const { hold } = simulate({ role: Role.oilBoss })
    await useUserStore().GetInfo()
    await useUserStore().SetSelectRole(Role.oilBoss)
    useOilStore().MU_selectedOilpro({ id: 501, title: '南坪加油站' })
    const router = createRouter({
      history: createWebHashHistory(),
      routes: [
        { path: '/', name: 'oldOilStock', component: OilStockPage },
        { path: '/common/oilDetails', name: 'oilDetails', component: OilDetailsPage },
        { path: '/message', component: { render: () => null } },
      ],
    })
    await router.push('/')
    const app = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
    // Navigation ends later than the click or call that starts it, so this waits for the address
    // and then for pending promises before the next step.
    const go = async (leave: () => unknown, path: string) => {
      await leave()
      await vi.waitFor(() => expect(router.currentRoute.value.path).toBe(path))
      await flushPromises()
    }
    // Tries again until a match appears, and takes the last one in the document. The empty result
    // is made to fail so that `waitFor` repeats the search.
    const button = (text: string) =>
      vi.waitFor(() => {
        const found = [...document.querySelectorAll('button, [role=button]')].filter((one) =>
          one.textContent?.includes(text),
        )
        expect(found).not.toEqual([])
        return found.pop() as HTMLElement
      })

    await go(async () => (await button('今日补货')).click(), '/common/oilDetails')
    ;(await button('库存备注')).click()
    await flushPromises()
    const field = document.querySelector<HTMLTextAreaElement>('.van-dialog textarea')!
    field.value = '第二车'
    // Tells the page of the text, which setting `value` alone doesn't do.
    field.dispatchEvent(new Event('input'))
    await flushPromises()
    // Held before the confirming click, so that the test decides when the save ends.
    const release = hold('/oilapi/OilStock/remark')
    ;(await button('确定')).click()
    if (when === 'before') {
      release()
      await button('第二车')
      // A message is opened in between.
      await go(() => router.push('/message'), '/message')
      // Returning from another page must still show the saved remark, not the one the record was
      // first opened with.
      await go(() => router.back(), '/common/oilDetails')
      expect(app.text()).toContain('第二车')
    }
    await go(() => router.back(), '/')
    // In the "after" case the save ends only now, with the list already on screen, so the list has
    // to take up the change without being opened again.
    release()
    await flushPromises()
    await go(async () => (await button('库存备注：第二车')).click(), '/common/oilDetails')
    await button('第二车')
    // The old remark must be gone, or the page would be showing a stale copy of the record.
    expect(app.text()).not.toContain('今日补货')
  },
)
