import { median, openScales, short } from './measure.mjs'

const trucks = 300
const sample = 20
const noAnimations =
  '*, ::before, ::after { animation-duration: 0s !important; transition-duration: 0s !important }'

/** Runs in the page: lets a truck out as a quick guard would, and times what he waits for. */
function installGuard() {
  const { invoke } = window.NativeBridge
  let handedOver = 0
  /** How long the phone has looked for the truck's last release: the longer, the more it holds. */
  let searched = 0
  window.NativeBridge.invoke = (space, name, { params, callback }) => {
    const start = performance.now()
    if (name === 'outOrder') handedOver = start
    const answer = (reply) => {
      if (name === 'queryLXDOrderOnly') searched = performance.now() - start
      callback?.(reply)
    }
    invoke(space, name, { params, callback: answer })
  }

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
  /** Presses a button, and resolves with when it was there. */
  const press = async (name) => {
    const button = await waitFor(name, () => {
      const found = shown(name)
      return found && isInReach(found) && found
    })
    const now = performance.now()
    button.click()
    return now
  }

  window.releaseTruck = async () => {
    await press('扫描车牌')
    const confirmed = await press('确认')
    const opened = await waitFor('form', () => shown('打印并放行') && performance.now())
    await press('18 方')
    const released = await press('打印并放行')
    await waitFor('release', () => handedOver > released)
    return { form: opened - confirmed - searched, handOver: handedOver - released }
  }

  // The guard looks at every plate himself.
  const params = { key: 'SMART_PLATE_SETTING_101', value: '0' }
  return new Promise((callback) => invoke('system', 'saveData', { params, callback }))
}

/** A shift at the gate in one page, without a reload: its first trucks beside its last ones. */
export async function measureShift(browser, address) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  const post = (path, data) => context.request.post(address + path, { data })
  await post('sim/control/signIn', { role: 4 })
  await post('sim/control/phone', { hasMap: false })
  const config = {
    in_out: { car_company: 0, soil_type: 0, timein: 0 },
    camera: { extra_picture_setting: 0 },
  }
  await post('sim/api/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })

  const page = await context.newPage()
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await page.goto(`${address}#/siteAdmin/scan`)
  await page.getByText('全部工单').waitFor()
  await page.waitForLoadState('networkidle')
  await page.addStyleTag({ content: noAnimations })
  await page.evaluate(installGuard)
  const weigh = await openScales(page)

  const times = []
  const release = async (count) => {
    for (let i = 0; i < count; i++) times.push(await page.evaluate(() => window.releaseTruck()))
  }
  await release(sample)
  const before = await weigh()
  await release(trucks - sample)
  const after = await weigh()
  await context.close()

  const row = (what) => ({
    'first trucks': short(median(times.slice(0, sample).map((time) => time[what]))),
    [`last of ${trucks}`]: short(median(times.slice(-sample).map((time) => time[what]))),
  })
  return {
    'confirmed plate to open form, without the phone (ms)': row('form'),
    'tap on release to the native app (ms)': row('handOver'),
    'memory (MB)': { 'first trucks': short(before), [`last of ${trucks}`]: short(after) },
  }
}
