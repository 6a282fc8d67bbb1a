import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

for (const [role, address] of [
  [Role.siteBoss, '/siteBoss/projectStatInfo'],
  [Role.siteAdmin, '/siteBoss/projectDetail'],
  [Role.driver, '/siteCarDriver/projectDetail'],
  [Role.wareBoss, '/warehouseBoss/BosswarehouseDetailsInfo'],
  [Role.wareAdmin, '/warehouseBoss/BosswarehouseDetailsInfo'],
] as const)
  test(`role ${role} finds his places at ${address} without his home`, async ({ page, sim }) => {
    await sim.signIn(role)
    await page.goto(`/#${address}`)
    await expect(page.getByRole('tab').first()).toHaveAttribute('aria-selected', 'true')
  })
