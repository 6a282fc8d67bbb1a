/*
 * Shapes the counts of one project into a table block, where each key besides projectTitle and
 * total is taken as a destination.
 */
import type { DumpingCounts } from '@/api/endpoints/driver'
import { entriesOf, listOf, toNumber } from '@/utils/loose'

/** The loads by destination, as the groups of a table. */
export function dumpingBlock({ projectTitle, total, ...destinations }: DumpingCounts) {
  const groups = entriesOf(destinations).map(([name, loads]) => ({
    name,
    lines: listOf(typeof loads === 'object' ? loads : []).map((load) => [
      `${load.total ?? 0}车（${load.mucktype || '-'}）`,
      load.price ?? '-',
    ]),
  }))
  // Without a positive total the groups are left out, even if destinations were sent.
  const trucks = toNumber(total, 0)
  return { title: projectTitle, total: trucks, groups: trucks > 0 ? groups : [] }
}
