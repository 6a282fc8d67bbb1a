/*
 * Checks the car boss store's own wording for a refused group name, and the merging of trip
 * fields.
 */
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { tellFailure } from '@/api/tellFailure'
import { Role } from '@/utils/roles'
import { simulate } from '../../sim/testPlatform'
import { useCarBossStore } from './carBoss'

afterEach(() => closeToast())

test("a group's name that is taken is told once, in the store's words", async () => {
  const { on } = simulate({ role: Role.carBoss })
  on('/api/carteam/editCarGroup', () => ({ status: -3, errmsg: 'duplicate' }))
  const renaming = useCarBossStore().AC_editCarGroup({ group_id: 1, group_name: '二组', projectId: 101 })
  await expect(renaming).rejects.toMatchObject({ status: -3 })
  // Handing the rejection to tellFailure shows its errmsg, which by now is the store's text and no
  // longer the server's 'duplicate'.
  await renaming.catch(tellFailure)
  await vi.waitFor(() => expect(document.querySelector('.van-toast')?.textContent).toBe('已存在该车组'))
})

test('the fields of a supplementary trip are changed one by one', () => {
  const carBoss = useCarBossStore()
  carBoss.Mu_set_workManagement({ price: '0', ml: '1' })
  carBoss.Mu_set_workManagement({ price: '1' })
  // Without fields nothing is merged in, so price '1' and ml '1' must survive.
  carBoss.Mu_set_workManagement()
  expect(carBoss.workManagement).toEqual({ price: '1', ml: '1' })
})
