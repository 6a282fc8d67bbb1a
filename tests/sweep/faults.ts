/*
 * Judges one moment of a page and returns its faults as sentences. `readScreen` gathers plain data
 * inside the browser, and the checks then work on that copy in Node: those in `always` for every
 * visit, those in `byNetwork` only for the state of the network they belong to. The sweeper looks
 * several times and keeps the sentences that recur word for word, so a fault should read the same
 * as long as it lasts.
 */
import type { Page } from '@playwright/test'
import type { PhoneState } from '../../sim/world'
import { faintTexts } from '../contrast'
import type { Visit } from './plan'

export type Network = PhoneState['network']

/** Runs in the page. */
function readScreen() {
  // Leaves out what isn't rendered, such as the content of a closed tab under `display: none`.
  const all = <Found extends HTMLElement>(selector: string) =>
    [...document.querySelectorAll<Found>(selector)].filter((one) => one.checkVisibility())
  // `innerText` doesn't include what stands in a field, so values and placeholders are added to
  // the lines.
  const fields = all<HTMLInputElement>('input, textarea').map((field) => field.value || field.placeholder)
  return {
    address: location.hash.slice(1).split('?')[0],
    // The live map may show nothing but its search box.
    isBlank: !document.getElementById('app')!.innerText.trim() && !all('#app input').length,
    lines: [...document.body.innerText.split('\n'), ...fields],
    // Pictures below it are loaded only once the user comes near.
    isLoading: all('.van-loading, .van-skeleton').some(
      (one) => one.getBoundingClientRect().top < innerHeight,
    ),
    states: all('.empty[role=status]:not(:has(.van-loading))').map((state) => ({
      text: state.querySelector('p')?.innerText ?? '',
      isFailure: !!state.querySelector('button'),
    })),
    figures: all('dl > div:has(> dd.num), .cells > button').map((figure) => figure.innerText),
    brokenPictures: all<HTMLImageElement>('img[src]')
      .filter(({ complete, naturalWidth }) => complete && !naturalWidth)
      .map((picture) => picture.getAttribute('src')!),
  }
}

/**
 * Crosses from the browser to Node, so it may hold only data that can be serialised, no elements.
 */
type Screen = ReturnType<typeof readScreen>
type Check = (screen: Screen, visit: Visit) => string[]

const NONSENSE = /undefined|NaN|null|Infinity|Invalid Date|\[object /

/**
 * Gives a list of one or none, so that `flatMap` can join the results of all checks.
 */
const when = (isFaulty: boolean, fault: string) => (isFaulty ? [fault] : [])

/**
 * A blank page counts only at the visit's own address; ending elsewhere is a matter for the `fine`
 * checks.
 */
const always: Check[] = [
  ({ isBlank, address }, { path }) => when(isBlank && address === path, 'the page is blank'),
  ({ isLoading }) => when(isLoading, 'a spinner is left'),
  ({ lines }) => lines.filter((line) => NONSENSE.test(line)).map((line) => `shows "${line}"`),
  ({ lines }) => when(lines.includes('部分内容无法显示'), 'a part could not be drawn'),
]

/**
 * A state without an entry here gets the checks in `always` and no others.
 */
const byNetwork: Partial<Record<Network, Check[]>> = {
  // The first two also tell that a page lacks its record, and so wasn't really seen.
  fine: [
    ({ address }, { path }) => when(address !== path, `ends at ${address}`),
    ({ states }) => states.filter(({ isFailure }) => isFailure).map(({ text }) => `has failed: "${text}"`),
    ({ brokenPictures }) => brokenPictures.map((address) => `has no picture at "${address}"`),
  ],
  off: [
    ({ lines, states }, { isLocal }) => {
      // A state with a button counts as a failure, one without as a claim that there is nothing.
      // Offline, only a page that shows the phone's own data may make that claim.
      const saysEmpty = lines.includes('暂无数据') || states.some(({ isFailure }) => !isFailure)
      return when(saysEmpty && !isLocal, 'says that there is nothing, instead of the failure')
    },
    ({ figures }, { isLocal }) => {
      // The phone counts its releases itself.
      const zeros = figures.filter((figure) => /^0(\D|\.0+\D)/.test(figure) && !figure.includes('放行记录'))
      return isLocal ? [] : zeros.map((figure) => `says "${figure}", which no answer has said`)
    },
  ],
}

/** What is wrong with the screen at this moment. */
export async function faultsOnScreen(page: Page, visit: Visit, network: Network) {
  // The function is sent to the page as source text, so it can use nothing else from this module.
  const screen = await page.evaluate(readScreen)
  const faults = [...always, ...(byNetwork[network] ?? [])].flatMap((check) => check(screen, visit))
  return [...faults, ...(await faintTexts(page)).map((text) => `too faint: ${text}`)]
}
