/*
 * Presses 同意 on a mounted list and checks what reaches the audit endpoint for each kind of place.
 * The request asks for a new address, while the simulated server already has a newer title and
 * district, so the answer must combine both. The function agree sets up the replies before
 * mounting, clicks, and hands back the body that was sent.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { ChangeRequest } from '@/api/endpoints/common'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import type { PlaceKind } from './changeKinds'
import TodoList from './TodoList.vue'

const before = { title: '旧名', address: '旧址', cityPath: '旧区', lat: 22.5, dumperCompanyName: '宏达' }
/**
 * Beside the address, lat differs as text: 22.5 gives '22.5', not '22.50'.
 */
const after = { ...before, address: '新址', lat: '22.50' }
const about = { id: 7, title: '旧名' }
const request: ChangeRequest = {
  ...{ id: 1, status: 0, detail: { before, after } },
  ...{ project_id_FK: 7, buildingproject: about, oilproject: about, muck_place_project: about },
}
/**
 * The district has the server's name city_path here but is expected as cityPath. There is no lat,
 * so that value must come from the request.
 */
const now = { id: 7, title: '新名', address: '旧址', city_path: '新区' }

/** The boss agrees to the request while the server has this record of the place. Gives what is sent. */
async function agree(kind: PlaceKind, roleId: number, record: string, audit: string, data: unknown) {
  const { on } = simulate({ role: roleId })
  const send = vi.fn((_decision: unknown) => ({ status: 0 }))
  on(record, () => ({ status: 0, data }))
  on(audit, send)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: TodoList }],
  })
  const list = mount(TodoList, { props: { list: [request], kind, roleId }, global: { plugins: [router] } })
  const button = list.findAll('button').find((one) => one.text() === '同意')!
  await button.trigger('click')
  // The click does not wait for the server's replies, so the test waits for the sending itself.
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce())
  return send.mock.lastCall![0]
}

const ofSite = ['/api/project/getProjectInfo', '/api/project/auditModifyProject'] as const

// The dumping site's record comes inside an array, because its kind picks it from a list by id.
test.each<[PlaceKind, number, record: string, audit: string, now: unknown]>([
  ['site', Role.siteBoss, ...ofSite, now],
  [
    ...(['fuelStation', Role.oilBoss, '/oilapi/OilProject/getOilProjectInfo'] as const),
    ...(['/oilapi/OilProject/auditModifyOilProject', now] as const),
  ],
  ['dumpingSite', Role.placeBoss, '/api/place/list', '/api/muckplace/auditModifyMuckPlace', [now]],
])(
  'a new address of a %s leaves the name that it got meanwhile',
  async (kind, roleId, record, audit, data) => {
    const change = { projectId: 7, title: '新名', address: '新址', cityPath: '新区', lat: '22.50' }
    expect(await agree(kind, roleId, record, audit, data)).toMatchObject(change)
  },
)

test('a request about a finished site, whose record has gone, can be agreed to', async () => {
  // With null as the record nothing is newer than the request, so even the unchanged title 旧名 is
  // taken from it.
  const sent = await agree('site', Role.siteBoss, ...ofSite, null)
  expect(sent).toMatchObject({ projectId: 7, title: '旧名', address: '新址' })
})
