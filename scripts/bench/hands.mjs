import { median, openScales, short } from './measure.mjs'

const sample = 20
const noAnimations =
  '*, ::before, ::after { animation-duration: 0s !important; transition-duration: 0s !important }'

/** Runs in the page: installs the helpers that wait for elements and press buttons. */
function installHands() {
  const shown = (name) =>
    [...document.querySelectorAll('button:enabled')].find(
      (button) => button.textContent.trim() === name && button.clientHeight,
    )
  const isInReach = (button) => {
    const { x, y, width, height } = button.getBoundingClientRect()
    return button.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  }
  /** Resolves with what `look` finds, as soon as it finds something. */
  const waitFor = (what, look) =>
    new Promise((found, missing) => {
      const end = performance.now() + 20_000
      const lookAgain = () => {
        const result = look()
        if (result) found(result)
        else if (performance.now() < end) requestAnimationFrame(lookAgain)
        else missing(new Error(`No ${what} at ${location.hash}`))
      }
      lookAgain()
    })
  /** Presses a button, and resolves with the time at which it appeared. */
  const press = async (name) => {
    const button = await waitFor(name, () => {
      const found = shown(name)
      return found && isInReach(found) && found
    })
    const now = performance.now()
    button.click()
    return now
  }

  window.hands = { shown, waitFor, press }
}

/**
 * Serves truck after truck in one page, and compares the first ones with the last. `install` puts
 * `serveTruck` on the window, which resolves with its times; `titles` names them.
 */
export async function serveTrucks(page, install, trucks, titles) {
  await page.waitForLoadState('networkidle')
  await page.addStyleTag({ content: noAnimations })
  await page.evaluate(installHands)
  await page.evaluate(install)
  const weigh = await openScales(page)

  const times = []
  const serve = async (count) => {
    for (let i = 0; i < count; i++) times.push(await page.evaluate(() => window.serveTruck()))
  }
  await serve(sample)
  const before = await weigh()
  await serve(trucks - sample)
  const after = await weigh()
  await page.context().close()

  const row = (first, last) => ({ 'first trucks': short(first), [`last of ${trucks}`]: short(last) })
  const rows = Object.entries(titles).map(([what, title]) => {
    const taken = times.map((time) => time[what])
    return [title, row(median(taken.slice(0, sample)), median(taken.slice(-sample)))]
  })
  return { ...Object.fromEntries(rows), 'memory (MB)': row(before, after) }
}
