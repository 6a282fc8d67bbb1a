import type { Page } from '@playwright/test'
import { isRole, Role, roleInfo } from '../../src/utils/roles'
import { button, tap, toast } from '../steps'
import { expect, type Surroundings } from '../support'
import { watch } from '../sweep/watch'

/** Requests that are allowed in any role: the phone's uploads, pending counts, an excavator's shift. */
const OF_ANY_ROLE = /\/native\/|getPendingCount|digger\/(getUserAttendanceStatus|getConfig|uploadTrack)/i

/** What an administrator may do and see is asked in the name of his boss. */
const bossOf: { [role in Role]?: Role } = {
  [Role.siteAdmin]: Role.siteBoss,
  [Role.diggerAdmin]: Role.diggerBoss,
}

export const roleSwitch = (page: Page) => page.locator('a[href="#/occupation"]')

/** Changes roles as the user does, and watches for anything that an earlier role still does. */
export function onePhone(page: Page, sim: Surroundings, origin: string, user: number) {
  const { settled, takeErrors } = watch(page, origin)
  const requests: string[] = []
  page.on('request', (request) => {
    if (/\/sim\/(api|ware|info)/.test(request.url())) requests.push(`${request.url()} ${request.postData()}`)
  })
  const takeRequests = () => requests.splice(0).filter((request) => !OF_ANY_ROLE.test(request))

  /** Fires every timer, then resets the clock, because the gate checks it. */
  async function letTimePass() {
    await settled()
    await page.clock.fastForward('10:00')
    await page.clock.setSystemTime(Date.now())
    await settled()
  }

  async function expectHome(role: Role) {
    await expect(roleSwitch(page)).toHaveText(roleInfo[role].name)
    await expect(page).toHaveURL(new RegExp(`#${roleInfo[role].routerHome}$`))
  }

  /** A toast keeps its text when it has faded. */
  const lastToast = () => toast(page).allTextContents()
  let toastBefore: string[] = []

  async function pick(role: Role) {
    await roleSwitch(page).click()
    await button(page, roleInfo[role].name).waitFor()
    // Runs whatever was only delayed.
    await letTimePass()
    takeRequests()
    toastBefore = await lastToast()
    await tap(page, roleInfo[role].name)
  }

  /** The page of roles doesn't offer those of a material yard: the app starts in them. */
  async function startAs(role: Role) {
    await sim.signIn(role, user)
    takeRequests()
    toastBefore = []
    await page.goto(`/?as=${role}`)
  }

  async function expectPeace(role: Role) {
    await settled()
    const isForeign = (request: string) =>
      ![role, bossOf[role]].includes(Number(/roleId\W+(\d+)/.exec(request)?.[1] ?? role) as Role)
    expect(takeRequests().filter(isForeign)).toEqual([])

    await letTimePass()
    expect(takeRequests()).toEqual([])
    await expectHome(role)
    expect(await lastToast()).toEqual(toastBefore)
    await expect(page.getByRole('dialog').filter({ visible: true })).toHaveCount(0)
    await expect(page.locator('html')).not.toHaveClass(/night/)
    expect(takeErrors()).toEqual([])
  }

  return {
    expectHome,
    async changeTo(role: Role) {
      await (isRole(role, Role.wareBoss, Role.wareAdmin) ? startAs(role) : pick(role))
      await expectHome(role)
      await expectPeace(role)
    },
    async goHome() {
      const arrow = button(page, '返回')
      for (;;) {
        await expect(arrow.or(roleSwitch(page))).toBeVisible()
        if (await roleSwitch(page).isVisible()) return
        const address = page.url()
        await arrow.click()
        await expect(page).not.toHaveURL(address)
      }
    },
  }
}
