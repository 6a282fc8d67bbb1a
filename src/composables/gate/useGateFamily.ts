import { useRoute } from 'vue-router'
import { driverOut } from '@/store/asker'
import { useUserStore } from '@/store/user'
import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

export interface GateFamily {
  isDriver: boolean
  /** Where the user chooses a site. */
  homePage: string
  /** Where a capture begins, and where every release returns to. */
  scanPage(): string
  exitPage: string
  entryPage: string
  configPage: string
  /** Passed to the configuration page, so that it leads back to the right exit form. */
  configType: string
  /** Added to every request about the site. */
  driverOut(): { driverOutId?: Id }
}

const isTruckDriver = () => useUserStore().actsAs(Role.driver)

/** Truck drivers share the entry form with the administrators, and return from it to their own pages. */
const administrator: GateFamily = {
  isDriver: false,
  homePage: '/siteAdmin/home',
  scanPage() {
    if (isTruckDriver()) return driver.scanPage()
    return window.TRV_SCAN_PAGE ? '/siteAdmin/scanFullMap' : '/siteAdmin/scan'
  },
  get exitPage() {
    return isTruckDriver() ? driver.exitPage : '/siteAdmin/scanOut'
  },
  entryPage: '/siteAdmin/scanIn',
  configPage: '/siteAdmin/siteConfig',
  configType: 'sacnOut',
  driverOut: () => ({}),
}

const driver: GateFamily = {
  isDriver: true,
  homePage: '/siteCarDriver/home',
  scanPage: () => '/siteCarDriver/scan',
  exitPage: '/siteCarDriver/scanOut',
  entryPage: '/siteAdmin/scanIn',
  configPage: '/siteCarDriver/siteConfig',
  configType: 'SiteCarDriverScanOut',
  driverOut: () => ({ driverOutId: '', ...driverOut() }),
}

/** The gate's pages exist for site administrators, and for truck drivers who act for a site. */
export const gateFamily = (path: string) => (/^\/siteCarDriver\//i.test(path) ? driver : administrator)

/** The family of the page that is being set up. */
export const useGateFamily = () => gateFamily(useRoute().path)
