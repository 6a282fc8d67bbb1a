/*
 * Opens statistics pages straight by their address, as after a reload, and checks that a tab is
 * selected though the role's home never ran. A second test checks that a long name leaves the next
 * tab in sight.
 */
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

test("beside a site's long name there is room for the next one", async ({ page, sim }) => {
  const [site, longName] = ['滨江新城一期土石方工程', '前海深港合作区妈湾片区地下综合管廊土石方工程第二标段']
  await page.route('**/api/project/list', async (route) => {
    const response = await route.fetch()
    // Only the name in the server's real answer is swapped.
    await route.fulfill({ response, body: (await response.text()).split(site).join(longName) })
  })
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/siteBoss/projectStatInfo')
  // Ratio 1 demands the long tab whole, while the next one may be cut.
  await expect(page.getByRole('tab', { name: longName })).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('tab').nth(1)).toBeInViewport()
})
