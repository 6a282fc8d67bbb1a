/*
 * Checks that the rights granted by a site's boss are asked for once, asked for again after a lost
 * answer, and never carried over to another site or user. Each test opens the store on a simulated
 * platform whose replies can be cut or held back, selects sites, and compares the three rights as
 * one list.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { BuildingProject } from '@/api/endpoints/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useProjectStore } from './index'

/**
 * The lists work in opposite ways: export and release need the user to be named, while the photo
 * is demanded of those who are not. Three times true therefore needs both kinds of answer.
 */
const rightsOf = ({
  showExportBtn,
  modifyNeedImg,
  showReleaseConfig,
}: ReturnType<typeof useProjectStore>) => [showExportBtn, modifyNeedImg, showReleaseConfig]

/**
 * The state while nothing is known: `modifyNeedImg` is undefined here, which differs from the
 * false of a boss who doesn't ask for photos.
 */
const unknown = [false, undefined, false]

/** A boss who uses all three rights, and names the administrator for export and releases. */
async function open(bossId?: number) {
  const platform = simulate({ role: Role.siteAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  const authority = { limitExportData: true, modifyNeedImg: true, allowReleaseConfig: true }
  // Without `bossId` every boss uses the rights. With 10, only the boss with id 10 does; the
  // others answer without `authority`, so no names are asked for.
  const isStrict = (query: unknown) => !bossId || (query as { userId: number }).userId === bossId
  const named = (query: unknown) => ((query as { type: number }).type === 7 ? [] : [4])
  const answers: Record<string, (query: unknown) => unknown> = {
    '/api/user/getConfig': (query) => ({ status: 0, data: isStrict(query) ? { authority } : {} }),
    '/api/user/getSpecialUser': (query) => ({ status: 0, data: { ids: named(query) } }),
  }
  const answer = () => Object.entries(answers).forEach(([path, reply]) => platform.on(path, reply))
  answer()
  return { ...platform, answer, project: useProjectStore() }
}

test.each(['/api/user/getConfig', '/api/user/getSpecialUser'])(
  'after a restart the rights are there again; a lost answer of %s is asked for again',
  async (path) => {
    localStorage.setItem('Project.Selected.id', '101')
    const { answer, calls, cut, project } = await open()
    cut(path)
    await project.getProjectList()
    await flushPromises()
    expect(rightsOf(project)).toEqual(unknown)

    // Puts the normal replies back in place of the cut one. The failure has emptied `rightsOf`, so
    // selecting the same site asks again.
    answer()
    await project.getProjectList()
    await flushPromises()
    expect(rightsOf(project)).toEqual([true, true, true])
    const asked = calls(path).length
    await project.getProjectList()
    await flushPromises()
    expect(calls(path)).toHaveLength(asked)
  },
)

test('a site never has the rights of the one before, however late they come', async () => {
  const { hold, project } = await open(10)
  // The boss's id is ten times the site's: site 1 has the strict boss 10, site 2 the boss 20, who
  // uses none of the rights.
  const site = (id: number): BuildingProject => ({ id, title: '', create_user: { id: id * 10 } })
  project.setSelectProject(site(1))
  await flushPromises()
  expect(rightsOf(project)).toEqual([true, true, true])
  project.setSelectProject(site(2))
  // Checked before any promise is flushed: the old rights have to go at the moment of selection,
  // not when the new answer comes.
  expect(rightsOf(project)).toEqual(unknown)

  // Holds back the names for site 1 until site 2 is selected, so that they would arrive too late.
  const letGo = hold('/api/user/getSpecialUser')
  project.setSelectProject(site(1))
  await flushPromises()
  project.setSelectProject(site(2))
  letGo()
  await flushPromises()
  expect(rightsOf(project)).toEqual([false, false, false])
})

test('the next user of the phone never has the rights of the one before', async () => {
  const { cut, project } = await open()
  const site = { id: 1, title: '', create_user: { id: 10 } }
  project.SET_PROJECT_LIST([site])
  project.setSelectProject(site)
  await flushPromises()
  expect(rightsOf(project)).toEqual([true, true, true])

  cut('/api/user/getSpecialUser')
  // The site and its boss stay the same, but the user's id is part of `rightsOf`, so the rights
  // are reset and asked for anew; with the answer cut they stay unknown.
  useUserStore().SET_INFO({ id: 21, token: 'his' })
  project.setSelectProject()
  await flushPromises()
  expect(rightsOf(project)).toEqual(unknown)
})
