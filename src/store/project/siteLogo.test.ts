/*
 * Runs the site store against a simulated platform to check when a logo is downloaded again and
 * which of several downloads may set it. The tests replace the reply of `downloadBase64` midway
 * and wait for the recorded calls to be answered before they look at the store.
 */
import { expect, test, vi } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useUserStore } from '@/store/user'
import { useProjectStore } from './index'

test.each([
  ['fails', { status: 1 }],
  ['brings nothing', { status: 0, data: null }],
])(
  'after a restart the tickets have the logo again; a download that %s is made again',
  async (_, nothing) => {
    const { world, on, calls } = simulate({ role: Role.siteAdmin })
    const [site] = world.sites
    site.logo = 'a.png'
    localStorage.setItem('Project.Selected.id', String(site.id))
    await useUserStore().GetInfo()
    await useUserStore().SetSelectRole(Role.siteAdmin)
    const project = useProjectStore()

    on('downloadBase64', () => nothing)
    await project.getProjectList()
    await vi.waitFor(() => expect(calls('downloadBase64')[0]?.reply).toBeTruthy())
    expect(project.logoBase64).toBe('')

    on('downloadBase64', () => ({ status: 0, data: { base64: 'downloaded' } }))
    // Repeated because the failure clears the logo's address only after its reply has been
    // handled; a selection before that finds the same address and doesn't ask.
    await vi.waitFor(async () => {
      await project.getProjectList()
      expect(project.logoBase64).toBe('downloaded')
    })
    const asked = calls('downloadBase64').length
    await project.getProjectList()
    expect(calls('downloadBase64')).toHaveLength(asked)
  },
)

test('a lost download of an earlier visit never takes the logo from a site', async () => {
  const { on, calls } = simulate({ role: Role.siteAdmin })
  const project = useProjectStore()
  const answers: ((reply: unknown) => void)[] = []
  on('downloadBase64', () => new Promise((resolve) => answers.push(resolve)))
  // Site 2 has no logo and resets the address, so the return to site 1 starts a second download
  // while the first is still open.
  for (const id of [1, 2, 1]) {
    project.setSelectProject({ id, title: '', logo: id === 1 ? 'a.png' : '' })
    await vi.waitFor(() => expect(calls('getData').every(({ reply }) => reply)).toBe(true))
  }
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  // The failure of the first visit arrives first. If it counted, it would clear the address, and
  // the good answer below would then be dropped as belonging to another address.
  answers[0]({ status: 1 })
  await vi.waitFor(() => expect(calls('downloadBase64')[0].reply).toBeTruthy())
  answers[1]({ status: 0, data: { base64: 'downloaded' } })
  await vi.waitFor(() => expect(project.logoBase64).toBe('downloaded'))
})
