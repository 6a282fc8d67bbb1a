import { specialRight } from '@/api/endpoints/user'
import { driverOut } from '@/store/asker'
import { bossRight } from '@/store/bossRight'
import { useUserStore } from '@/store/user'
import { latestOnly } from '@/utils/latestOnly'
import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import type { SelectedSite } from './siteConfig'

/** Part of the site store: what the boss of the selected site allows the user, and asks of him. */
export const siteRightsState = () => ({
  showExportBtn: false,
  showReleaseConfig: false,
  /** Who modifies an order has to take a photo. Undefined until the boss's answer is known. */
  modifyNeedImg: undefined as boolean | undefined,
  /** The user, his role and the boss of these rights, also while they are being asked for. */
  rightsOf: '',
})

type Rights = ReturnType<typeof siteRightsState>

async function askRights(bossId: Id, take: (rights: Partial<Rights>) => void) {
  const { actsAs, AC_getConfig } = useUserStore()
  const { data } = await AC_getConfig({ userId: bossId, type: 'muck', ...driverOut() })

  /** `isNamed` is undefined where the boss doesn't use this right. */
  async function ask(name: string, right: number, toRights: (isNamed?: boolean) => Partial<Rights>) {
    take(toRights(data?.authority?.[name] ? await bossRight(bossId, right) : undefined))
  }
  const isDriver = actsAs(Role.driver)
  if (isDriver) take({ modifyNeedImg: false })
  await Promise.all([
    ask('limitExportData', specialRight.exportData, (isNamed = false) => ({ showExportBtn: isNamed })),
    // This list names those who need no photo.
    !isDriver &&
      ask('modifyNeedImg', specialRight.modifyNeedsPhoto, (isNamed = true) => ({ modifyNeedImg: !isNamed })),
    !isDriver &&
      ask('allowReleaseConfig', specialRight.backOfficeRelease, (isNamed = false) => ({
        showReleaseConfig: isNamed,
      })),
  ])
}

const newest = latestOnly()

/** Asks for the rights unless they are there. After a failure that happens again the next time the site is selected. */
export async function loadRights(state: Rights & { Selected: SelectedSite }) {
  const { actsAs, info } = useUserStore()
  const bossId = state.Selected.create_user?.id ?? ''
  const whose = `${info.id} ${info.selectedRole} ${bossId}`
  if (whose === state.rightsOf || !actsAs(Role.siteAdmin, Role.driver)) return
  const isNewest = newest()
  Object.assign(state, siteRightsState(), { rightsOf: whose })
  try {
    await askRights(bossId, (rights) => isNewest() && Object.assign(state, rights))
  } catch {
    if (isNewest()) state.rightsOf = ''
  }
}
