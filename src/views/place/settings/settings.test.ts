/*
 * Mounts the settings pages against a simulated server whose record is newer than the one in the
 * store, and checks what they send on saving. A helper prepares the server, the user and the
 * selected site, opens the page and returns a way to wait for the saved record. The tests then
 * edit a field and compare that record.
 */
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

// Without this, pages from earlier tests would stay mounted and go on reacting to store changes.
enableAutoUnmount(afterEach)

/**
 * Shared by the tests, so it must stay unchanged; the helper makes a copy for the server's side.
 */
const asLoaded: PlaceProject = {
  id: 701,
  title: '坪山渣土场',
  city_path: '广东省深圳市坪山区',
  address: '碧岭街道',
  dumper_company: '金龙',
  dumper_company_id_FK: 54,
  config: { placeSeeData: { isSeeCode: false } },
}

/** A user opens a page of his site, which has changed on the server since his home page loaded it. */
async function open(page: Component, now: Partial<PlaceProject>, role: Role = Role.placeBoss) {
  const { on } = simulate({ role })
  const site = { ...asLoaded, ...now }
  // Another site comes first in the list, so a page that took the first entry would fail.
  on('/api/place/list', () => ({ status: 0, data: [{ id: 702, title: '别处' }, site] }))
  on('/api/place/getConfig', () => ({ status: 0, data: site.config }))
  // One spy serves all three save endpoints, so a test needn't know which of them a page uses.
  const save = vi.fn((_record: unknown) => ({ status: 0 }))
  const paths = ['/api/place/edit', '/api/muckplace/managerModifyMuckplaceProject', '/api/place/setConfig']
  for (const path of paths) on(path, save)
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  // The store gets the old record while the server holds the new one; the tests rest on this
  // difference.
  usePlaceStore().MU_Place_setSelectedProject(asLoaded)

  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: page }] })
  await router.push(`/?modify=${role === Role.placeBoss ? 3 : 2}`)
  const opened = mount(page, { global: { plugins: [router] } })
  await flushPromises()
  // Waits for a save to happen and gives the record of the first one, even if more follow.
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
  // Typing on after the save must change the form alone. The store keeps the saved title, which
  // shows that the two don't share one object.
  await opened.get('textarea').setValue('坪山第二渣土场')
  await flushPromises()
  expect(usePlaceStore().project).toMatchObject(change)
  expect(opened.get<HTMLTextAreaElement>('textarea').element.value).toBe('坪山第二渣土场')
})

test("an administrator's request asks for nothing but his own change", async () => {
  const { opened, sent } = await open(CreateProjectPage, { title: '坪山第一渣土场' }, Role.placeAdmin)
  await opened.findAll('textarea')[2].setValue('碧岭街道2号')
  await opened.get('footer button').trigger('click')
  expect(await sent()).toMatchObject({ title: '坪山第一渣土场', address: '碧岭街道2号', projectId: 701 })
})

test('a form that was opened before the site was read again asks for nothing but its change', async () => {
  const { opened, site, sent } = await open(CreateProjectPage, { title: '坪山第一渣土场' }, Role.placeAdmin)
  // The store now has the new title while the form is already open. The request must not take the
  // title for a change by the user and send back the old one.
  usePlaceStore().MU_Place_setSelectedProject(site)
  await opened.findAll('textarea')[2].setValue('碧岭街道2号')
  await opened.get('footer button').trigger('click')
  expect(await sent()).toMatchObject({ title: '坪山第一渣土场', address: '碧岭街道2号' })
})

test("a limit leaves the site's other settings as the server has them", async () => {
  const { opened, site, sent } = await open(BossPlaceConfigPage, {})
  // The handler reads the settings when it is asked, so the page meets the camera value only if it
  // fetches them again before saving.
  site.config = { InAndOutConfig: { camera: 2 } }
  await opened.get('[role=switch]').trigger('click')
  // The camera comes from the server's latest settings, the code limit from those loaded at the
  // start, and the last flag from the click.
  const config = { InAndOutConfig: { camera: 2 }, placeSeeData: { isSeeCode: false, isSeeData: true } }
  expect(await sent()).toMatchObject({ placeId: 701, config })
})
