/*
 * Types into the search boxes of a home and reads the suggestions below them. The plain box
 * filters a given list or asks a `find` function, while the box for bosses asks the simulated
 * server and opens the site that is picked. Each input is followed by a flush, so that answers are
 * drawn before they are read.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import BossProjectSearch from './BossProjectSearch.vue'
import ProjectSearch from './ProjectSearch.vue'

type Box = ReturnType<typeof mount>

async function type(box: Box, text: string) {
  await box.find('input').trigger('focus')
  await box.find('input').setValue(text)
  await flushPromises()
}
const suggestions = (box: Box) => box.findAll('li').map((line) => line.text())

test('finds machines by a field of a field', async () => {
  const list = ['A-12', 'B-12', 'B-3'].map((number, id) => ({ id, digger_related: { number } }))
  const box = mount(ProjectSearch, { props: { list, dataIndex: 'digger_related.number' } })
  await type(box, '12')
  expect(suggestions(box)).toEqual(['A-12', 'B-12'])
  await type(box, '7')
  expect(suggestions(box)).toEqual(['暂无数据'])

  // "B" leaves B-12 and B-3, so the second button stands for `list[2]`; picking it also empties
  // the box.
  await type(box, 'B')
  await box.findAll('li button')[1].trigger('click')
  expect(box.emitted('clickItem')).toEqual([[list[2]]])
  expect(box.find('input').element.value).toBe('')
})

test('suggestions belong to what was typed last', async () => {
  // Keeps the resolver of each search under its text, so the test can answer them in any order.
  const answers: Record<string, (places: { id: number; title: string }[]) => void> = {}
  const find = (text: string) => new Promise<{ id: number }[]>((resolve) => (answers[text] = resolve))
  const box = mount(ProjectSearch, { props: { find } })
  await type(box, '前')
  await type(box, '前海')
  expect(suggestions(box)).toEqual(['搜索中...'])
  answers['前海']([{ id: 1, title: '前海湾' }])
  // The answer to the shorter text comes last and must not replace the newer suggestions.
  answers['前']([{ id: 2, title: '前进路' }])
  await flushPromises()
  expect(suggestions(box)).toEqual(['前海湾'])
})

test.each([
  [Role.siteBoss, '/siteBoss/projectView'],
  [Role.carBoss, '/carBoss/carBossProjectView'],
])('a boss (role %i) searches all his sites on the server', async (role, view) => {
  const { calls } = simulate({ role })
  const user = useUserStore()
  await user.GetInfo()
  await user.SetSelectRole(role)
  // The pattern matches any path, so both views can be reached with a single route.
  const routes = [{ path: '/:page(.*)', component: BossProjectSearch }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  const box = mount(BossProjectSearch, { global: { plugins: [router] } })

  await type(box, '地铁站')
  expect(suggestions(box)).toEqual(['前海湾地铁站基坑工程'])
  // Key code 13 is Enter: it searches for the typed text without picking a suggestion.
  await box.find('input').trigger('keypress', { keyCode: 13 })
  await flushPromises()
  expect(calls('/api/project/list').pop()?.params).toMatchObject({ title: '地铁站', isPage: 0 })

  await type(box, '地铁站')
  await box.find('li button').trigger('click')
  await flushPromises()
  expect(useProjectStore().Selected.id).toBe(102)
  expect(router.currentRoute.value.path).toBe(view)
})
