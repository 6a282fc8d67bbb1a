import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { PlaceProject } from '@/api/endpoints/place'
import { usePlaceStore } from '@/store/place'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import BossPlaceConfigPage from './BossPlaceConfigPage.vue'
import CreateProjectPage from './CreateProjectPage.vue'

enableAutoUnmount(afterEach)

const asLoaded: PlaceProject = {
  id: 701,
  title: '坪山渣土场',
  city_path: '广东省深圳市坪山区',
  address: '碧岭街道',
  dumper_company: '金龙',
  dumper_company_id_FK: 54,
  config: { placeSeeData: { isSeeCode: false } },
}

/** The boss opens a page of his site, which has changed on the server since his home page loaded it. */
async function open(page: Component, now: Partial<PlaceProject>) {
  const { on } = simulate({ role: Role.placeBoss })
  const site = { ...asLoaded, ...now }
  on('/api/place/list', () => ({ status: 0, data: [{ id: 702, title: '别处' }, site] }))
  on('/api/place/getConfig', () => ({ status: 0, data: site.config }))
  const save = vi.fn((_record: unknown) => ({ status: 0 }))
  for (const path of ['/api/place/edit', '/api/place/setConfig']) on(path, save)
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.placeBoss)
  usePlaceStore().MU_Place_setSelectedProject(asLoaded)

  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: page }] })
  await router.push('/?modify=3')
  const opened = mount(page, { global: { plugins: [router] } })
  await flushPromises()
  const sent = async () => (await vi.waitUntil(() => save.mock.calls[0]))[0]
  return { opened, site, sent }
}

test('a renamed site keeps what has been changed since it was loaded', async () => {
  const now = { address: '碧岭街道2号', config: { placeSeeData: { isSeeCode: true } } }
  const { opened, sent } = await open(CreateProjectPage, now)
  await opened.get('textarea').setValue('坪山第一渣土场')
  await opened
    .findAll('button')
    .find((one) => one.text() === '保存')!
    .trigger('click')
  const change = { ...now, title: '坪山第一渣土场', city_path: asLoaded.city_path }
  expect(await sent()).toMatchObject({ ...change, muckPlaceId: 701, dumpCompanyId: 54 })
  await opened.get('textarea').setValue('坪山第二渣土场')
  await flushPromises()
  expect(usePlaceStore().project).toMatchObject(change)
  expect(opened.get<HTMLTextAreaElement>('textarea').element.value).toBe('坪山第二渣土场')
})

test("a limit leaves the site's other settings as the server has them", async () => {
  const { opened, site, sent } = await open(BossPlaceConfigPage, {})
  site.config = { InAndOutConfig: { camera: 2 } }
  await opened.get('[role=switch]').trigger('click')
  const config = { InAndOutConfig: { camera: 2 }, placeSeeData: { isSeeCode: false, isSeeData: true } }
  expect(await sent()).toMatchObject({ placeId: 701, config })
})
