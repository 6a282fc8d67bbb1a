import { existsSync, readdirSync } from 'node:fs'
import type { PhoneState } from '../../sim/world'
import { Role, roleInfo } from '../../src/utils/roles'
import type { PageRoute } from '../../src/utils/route'

/** What is there before the app starts. */
export interface Setting {
  /** 0: nobody is signed in. Usually the address tells it: /oilBoss/… is the fuel boss's. */
  role: Role | 0
  /** The selected site. */
  site: number
  /** Other keys of the browser's store. */
  stored?: Record<string, unknown>
  phone?: Partial<PhoneState>
}

/** How a page gets its record. */
interface Way {
  query?: Record<string, string | number>
  /** For a record that another page hands over: that page's address, then the texts to tap. */
  via?: [address: string, ...taps: (string | RegExp)[]]
  /** The page shows what the phone holds: without a network it may say that there is nothing. */
  isLocal?: boolean
  /** The same for some of its tabs. */
  localTabs?: string[]
}

type Line = Partial<Setting> & Way

/**
 * The table of an area, `visits/AREA.ts`, by route name; '*' holds for all of its pages. A list opens a page
 * in several ways. A page without a line is swept too.
 */
export type Visits = Record<string, Line | Line[]>

/** The shift that the user has chosen: 0 day, 1 night. Every worker must get the same batches, so its time is fixed. */
export const inShift = (shift: 0 | 1) => ({ work_type_pop: shift, work_type_pop_time: Date.UTC(2100) })

export type Visit = PageRoute & Way

/** The visits that one start of the app serves. */
interface Batch {
  area: string
  setting: Setting
  visits: Visit[]
}

/** Enough to spare most starts, few enough for the workers to share. */
const BATCH_SIZE = 8

const firstWord = (path: string) => path.split('/')[1].toLowerCase()

const roleByFirstWord: Record<string, Role | undefined> = {
  ...Object.fromEntries(Object.values(Role).map((role) => [firstWord(roleInfo[role].routerHome), role])),
  sitecardriver: Role.driver,
}

async function batchesOf(area: string) {
  const routes: PageRoute[] = (await import(`../../src/views/${area}/routes.ts`)).default
  const file = new URL(`visits/${area}.ts`, import.meta.url)
  const { '*': ofAll, ...lines }: Visits = existsSync(file)
    ? (await import(/* @vite-ignore */ file.href)).default
    : {}
  for (const name of Object.keys(lines))
    if (!routes.some((route) => route.name === name)) throw new Error(`${area} has no route "${name}"`)

  const batches: Batch[] = []
  for (const route of routes)
    for (const own of [lines[route.name] ?? {}].flat()) {
      const line: Line = { ...(ofAll as Line), ...own }
      const { site = 101, stored, phone } = line
      const role = own.role ?? roleByFirstWord[firstWord(route.path)] ?? line.role ?? Role.siteAdmin
      const setting = { role, site, stored, phone }
      const hasRoom = (batch: Batch) =>
        batch.visits.length < BATCH_SIZE && JSON.stringify(batch.setting) === JSON.stringify(setting)
      if (!batches.some(hasRoom)) batches.push({ area, setting, visits: [] })
      batches.find(hasRoom)!.visits.push({ ...route, ...line })
    }
  return batches
}

export async function allBatches() {
  const areas = readdirSync('src/views').filter((area) => existsSync(`src/views/${area}/routes.ts`))
  return (await Promise.all(areas.map(batchesOf))).flat()
}
