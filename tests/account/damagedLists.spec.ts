/*
 * Opens list pages with damaged replies and expects them to draw without errors or stray words.
 * Every kind of damage is combined with every role, four by four, which makes sixteen tests. Each
 * one changes the real replies on their way to the page and gathers script errors while it visits
 * the role's pages.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

type Damage = (value: unknown) => unknown

/**
 * Arrays pass this check too, and `withMembers` turns them into plain objects with the indexes as
 * keys.
 */
const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null
const withMembers = (value: unknown, change: Damage) =>
  isRecord(value) ? Object.fromEntries(Object.entries(value).map(([key, one]) => [key, change(one)])) : value

/**
 * Goes down to the leaves and puts a null before each list: `[{ a: 1 }]` becomes `[null, { a: null
 * }]`.
 */
const nulls: Damage = (value) =>
  Array.isArray(value) ? [null, ...value.map(nulls)] : isRecord(value) ? withMembers(value, nulls) : null
/**
 * A list such as `['x', 'y']` becomes `{ 0: 'x', 1: 'y' }`, while single values stay as they are.
 */
const records: Damage = (value) => withMembers(value, records)

const damages: Record<string, Damage> = {
  'null data': () => null,
  'null members': (data) =>
    Array.isArray(data) ? data.map((row) => withMembers(row, () => null)) : nulls(data),
  'gaps and null values': nulls,
  'records for lists': records,
}

const pages: [Role, string[]][] = [
  [
    Role.siteBoss,
    ['mymsg', 'approval', 'todobusiness', 'todobusinessinfo?ids=1', 'orderAudit', 'staffmanage'],
  ],
  [Role.carBoss, ['mymsg', 'staffmanage', 'siteinformation?id=101']],
  [Role.oilBoss, ['mymsg']],
  [Role.diggerAdmin, ['mymsg', 'staffmanage', 'joinProject']],
]

const LISTS =
  /api\/.*(approval\/(list|get)|OrderList|OrderApprove|ApplyList|DriverList|RoleList|[uU]serList|ProjectInfo)/

for (const [name, damage] of Object.entries(damages))
  for (const [role, paths] of pages)
    test(`the lists of role ${role} are drawn from replies with ${name}`, async ({ page, sim }) => {
      test.slow()
      const errors: string[] = []
      page.on('pageerror', ({ message }) => errors.push(message))
      // Errors that were caught and only logged raise no `pageerror`, so the console is read as
      // well.
      page.on('console', (line) => line.text().includes('TypeError') && errors.push(line.text()))
      await sim.signIn(role)
      await page.route(LISTS, async (route) => {
        const reply = await (await route.fetch()).json()
        // Only `data` is damaged; the status still reports success.
        await route.fulfill({ json: { ...reply, data: damage(reply.data) } })
      })
      for (const path of paths) {
        await page.goto(`/#/common/${path}`)
        // A new hash alone doesn't load the document again. The reload gives each path a fresh
        // start.
        await page.reload({ waitUntil: 'networkidle' })
        for (const tab of await page.getByRole('tab').all()) await tab.click()
        await expect(page.locator('#app')).not.toContainText(/加载中|undefined|null|NaN|无法显示|加载失败，/)
      }
      expect(errors).toEqual([])
    })
