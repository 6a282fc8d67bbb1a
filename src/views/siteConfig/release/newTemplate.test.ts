/*
 * Checks that repeating a save after a lost answer doesn't create a template twice, and that the
 * guard against this stays within one site. open prepares a site admin on a simulated platform;
 * begin mounts the template list for a site and fills in a name and the size 18 by tapping as a
 * user would. Each test makes the save endpoint fail, restores it and counts what the platform
 * holds.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import TemplateList from './TemplateList.vue'

enableAutoUnmount(afterEach)

const OPERATE = '/api/projectConfig/quickSelectOperate'

async function tap(text: string) {
  const shown = [...document.querySelectorAll<HTMLElement>('[role=button], button')]
  // Takes the first match in document order; without one the click throws and the test ends here.
  shown.find((one) => one.textContent.includes(text))!.click()
  await flushPromises()
}

async function open() {
  const platform = simulate({ role: Role.siteAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  const templatesOf = (site: number) => platform.world.sites.find(({ id }) => id === site)!.templates

  return {
    ...platform,
    templatesOf,
    made: (site: number, name: string) => templatesOf(site).filter(({ title }) => title === name).length,
    /** Fills in a new template of that site. */
    async begin(id: number, title: string) {
      // With these four switches at 0, a name and a hopper size are all that a template needs.
      const in_out = { slag_type: 0, soil_type: 0, car_company: 0, isDigger: 0, carhopperList: ['18'] }
      useProjectStore().SET_SELECT_PROJECT({ id, title: '', projectConfig: { in_out } })
      const router = createRouter({
        history: createMemoryHistory(),
        routes: [{ path: '/', component: TemplateList }],
      })
      await router.push('/')
      const page = mount(TemplateList, { global: { plugins: [router] }, attachTo: document.body })
      await flushPromises()
      await tap('添加自动放行配置')
      const name = document.querySelector<HTMLInputElement>('[role=dialog] input')!
      name.value = title
      name.dispatchEvent(new Event('input'))
      await tap('选择方数')
      await tap('18 方')
      return page
    },
  }
}

test('after a lost answer, another tap makes no second template', async () => {
  const { on, begin, made } = await open()
  await begin(101, '夜间签卡')
  // The template is stored before the error is thrown, so the platform has it while the page sees
  // a failed save.
  on(OPERATE, async (_template, usual) => {
    await usual()
    throw new Error('Network Error')
  })
  await tap('保存并启用')
  expect(made(101, '夜间签卡')).toBe(1)
  on(OPERATE, (_template, usual) => usual())
  await tap('保存并启用')
  expect(made(101, '夜间签卡')).toBe(1)
  expect(document.body.textContent).toContain('添加成功')
})

test("another site's template of that name is not taken for the lost one", async () => {
  const { on, begin, made, templatesOf } = await open()
  // Site 102 already has a template with the name lost at 101; a check by name alone would take it
  // for the lost one and make no 早班.
  templatesOf(102).push({ id: 1, title: '夜间签卡' })
  const page = await begin(101, '夜间签卡')
  on(OPERATE, () => {
    throw new Error('Network Error')
  })
  await tap('保存并启用')
  page.unmount()
  on(OPERATE, (_template, usual) => usual())
  await begin(102, '早班')
  await tap('保存并启用')
  expect(made(102, '早班')).toBe(1)
})
