import { DOMWrapper, enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, vi } from 'vitest'
import { h, KeepAlive, type Component, type VNode } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import type { BuildingProject } from '@/api/endpoints/project'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import type { SiteConfig } from '@/utils/config'
import { Role } from '@/utils/roles'
import { useReleaseForm } from './useReleaseForm'

enableAutoUnmount(afterEach)

/** The page with its sheets and dialogs. */
export const screen = new DOMWrapper(document.body)

export const [first, second] = ['粤BD12345', '粤B68R21']

const lists: Partial<BuildingProject> = {
  muckTypeList: [
    { id: 1, title: '黄土' },
    { id: 2, title: '淤泥' },
  ],
  muckPlaceList: [
    { id: 11, title: '东湖渣土场', type: 1 },
    { id: 12, title: '盐田码头' },
  ],
  managerDiggerList: [{ id: 21, digger_name: '1号挖机' }],
  create_user: { id: 9 },
  create_user_id_FK: 9,
}

interface Setup {
  path?: string
  in_out?: Partial<SiteConfig['in_out']>
  site?: Partial<BuildingProject>
}

const pages = () =>
  h(RouterView, null, {
    default: ({ Component, route }: { Component: VNode; route: { path: string } }) =>
      h(KeepAlive, () => h(Component, { key: route.path })),
  })

/** For tests: mounts fields on a form, beside an empty page, with the first truck as the current one. */
export async function openFields<Platform extends object>(
  platform: Platform,
  fields: Component[],
  { path = '/siteAdmin/scanOut', in_out = {}, site = {} }: Setup = {},
) {
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(path.includes('CarDriver') ? Role.driver : Role.siteAdmin)
  const project = useProjectStore()
  project.SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: { in_out }, ...lists, ...site })
  project.MU_set_create_user({ id: 8 })
  const order = useOrderStore()
  const scan = (plateNumber: string) => order.setOrderInfoByScan({ plateNumber })
  scan(first)

  const form = {
    setup() {
      useReleaseForm()
      return () => fields.map((field) => h(field))
    },
  }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/other', name: 'other', component: { render: () => h('div') } },
      { path, name: 'scanOut', component: form },
      { path: '/:page(.*)', component: { render: () => h('div') } },
    ],
  })
  await router.push(path)
  const page = mount(pages, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  /** Taps what has one of these texts or labels, one after another. */
  async function press(...names: string[]) {
    for (const name of names) {
      const isNamed = (element: Element) =>
        [element.textContent?.trim(), element.getAttribute('aria-label')].includes(name)
      await vi.waitFor(() => {
        const found = [...document.querySelectorAll<HTMLElement>('button, .van-cell')].filter(isNamed)
        if (!found.length) throw new Error(`nothing is called ${name}`)
        found.pop()!.click()
      })
      await flushPromises()
    }
  }
  /** Types into the field with this placeholder, and leaves it. */
  async function type(placeholder: string, text: string) {
    const input = screen.get(`[placeholder="${placeholder}"]`)
    await input.trigger('focus')
    await input.setValue(text)
    await input.trigger('blur')
    await flushPromises()
  }
  const chosen = () => screen.findAll('[aria-checked=true]').map((choice) => choice.text())
  return { ...platform, page, order, project, router, scan, press, type, chosen }
}

export const toast = () => document.querySelector('.van-toast__text')?.textContent
