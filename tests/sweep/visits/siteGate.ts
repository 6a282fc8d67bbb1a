/*
 * Lists visits to the gate pages, by day and by night.
 */
import { inShift, type Visits } from '../plan'

const atNight = { stored: inShift(1) }
/**
 * `satisfies` lets `via` keep its first entry in the type, where a plain constant would become
 * string[].
 */
const scanned = { via: ['/siteAdmin/scan', '扫描车牌'] } satisfies Visits[string]

export default {
  '*': { stored: inShift(0), localTabs: ['放行记录'] },
  scan: [{}, atNight],
  scanIn: { ...scanned, site: 102 },
  scanOut: [scanned, { ...scanned, ...atNight }, { ...scanned, site: 104 }],
  diggerLoadingList: { site: 105, query: { digger: 701, title: 'A01' } },
  SiteCarDriverScanOut: { via: ['/siteCarDriver/scan', '扫描车牌'] },
} satisfies Visits
