/*
 * Takes one truck from loading to the gate in a browser stripped of the functions that the oldest
 * supported browsers do not have. The list of functions is computed in Node from the compatibility
 * data: isLacking judges one feature, placesOf tells where it may stand, and lackingIn walks the
 * owners. The finished list is passed to removeFunctions, which runs in each page before the
 * page's own scripts. Any uncaught error in either page then fails the test.
 */
import platform, { type Identifier } from '@mdn/browser-compat-data/forLegacyNode'
import { Role } from '../src/utils/roles'
import { chooseAll, openWorkbench, photograph, press } from './digMachine/steps'
import { goToWork, releaseTruck } from './gate/steps'
import { buttonWith, card, tap } from './steps'
import { expect, test } from './support'

/** As in the build's target. */
const oldest = { chrome_android: 87, safari_ios: 14 }

/** Whether one of the oldest browsers has the feature not at all, or under another name. */
function isLacking({ __compat }: Identifier) {
  // Support is given as one record or as a list of records, which flat makes alike. A browser
  // without an entry gets an empty list and so counts as lacking the feature.
  return Object.entries(oldest).some(([browser, version]) => {
    const ways = [__compat?.support[browser as keyof typeof oldest] ?? []].flat()
    // A version such as ≤37 is read as 37. Values like false or preview fail the comparison, so
    // the feature counts as missing.
    return !ways.some(
      ({ version_added: since, flags, prefix, alternative_name }) =>
        since && parseFloat(since.replace('≤', '')) <= version && !flags && !prefix && !alternative_name,
    )
  })
}

const membersOf = ({ __compat: _own, ...members }: Identifier) =>
  Object.entries(members as Record<string, Identifier>)

/** Where a member may stand: "at" of "Array" at "Array.prototype.at" and "Array.at". */
function placesOf(owner: string, member: string) {
  // Members of Window are globals and are looked up by their bare name, such as fetch.
  if (owner === 'Window') return [member]
  if (member.endsWith('_static')) return [`${owner}.${member.replace('_static', '')}`]
  return [`${owner}.prototype.${member}`, `${owner}.${member}`]
}

/** Members come before their owner, through which they are found. */
const lackingIn = (owners: Identifier, family = '') =>
  membersOf(owners).flatMap(([name, owner]) => [
    ...membersOf(owner)
      .filter(([, member]) => isLacking(member))
      .flatMap(([member]) => placesOf(family + name, member)),
    ...(isLacking(owner) ? [family + name] : []),
  ])

function allLacking() {
  const { builtins } = platform.javascript
  // The entries of Intl are owners with members of their own, so they need a second walk with the
  // prefix that leads to them from window.
  return [...lackingIn(platform.api), ...lackingIn(builtins), ...lackingIn(builtins.Intl, 'Intl.')]
}

/** Runs in the page. */
function removeFunctions(places: string[]) {
  // Playwright sends the function to the page as text, so it can use nothing from outside its
  // body; the list has to come in as its argument.
  for (const place of places) {
    const names = place.split('.')
    const name = names.pop()!
    // For Array.prototype.at the walk goes from window to Array to its prototype and leaves at as
    // the name. A step that does not exist gives undefined, and the place is skipped.
    const owner = names.reduce<object | undefined>((one, key) => one && Reflect.get(one, key), window)
    // Playwright itself needs the arrays of big integers.
    if (!owner || /^Big\w+Array$/.test(name)) continue
    // Reading the descriptor does not run a getter, and accessors have no value here, so they
    // stay.
    if (typeof Object.getOwnPropertyDescriptor(owner, name)?.value === 'function')
      Reflect.deleteProperty(owner, name)
  }
}

test('on an old phone a truck is loaded and let out', async ({ page, context, sim }) => {
  const errors: string[] = []
  // Listening on the context covers the page for the gate as well, which is opened later. The
  // script below must likewise be added before the first visit.
  context.on('weberror', (error) => errors.push(error.error().message))
  await context.addInitScript(removeFunctions, allLacking())

  await sim.signIn(Role.diggerDriver)
  await sim.set({ plates: ['粤B68R21'] })
  await page.goto('/#/digMachine/home')
  expect(await page.evaluate('[[].at, window.structuredClone].filter(Boolean)')).toEqual([])
  // Object.hasOwn is newer than both of the oldest browsers, so that it works here shows that the
  // app brings its own.
  expect(await page.evaluate('Object.hasOwn({ key: 1 }, "key")')).toBe(true)
  await openWorkbench(page)
  await photograph(page, '粤B68R21')
  await chooseAll(page)
  await press(page, '确认装车')
  await expect(page.getByText('装车录入成功')).toBeVisible()

  await page.close()
  const gate = await context.newPage()
  await goToWork(gate, sim, 101)
  await releaseTruck(gate)
  await buttonWith(gate, '(24小时)').click()
  await tap(gate, '白班')
  await tap(gate, '确定')
  await buttonWith(gate, '全部工单').click()
  await expect(card(gate, '粤B68R21').first()).toBeVisible()
  expect(errors).toEqual([])
})
