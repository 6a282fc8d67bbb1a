import { serveTrucks } from './hands.mjs'

/** Runs in the page: records a loading as a quick excavator driver would, and times what he waits for. */
function installDriver() {
  const { shown, waitFor, press } = window.hands
  const { invoke } = window.NativeBridge
  let photographed = 0
  let handedOver = 0
  window.NativeBridge.invoke = (space, name, { params, callback }) => {
    if (name === 'uploadDiggerOrder') handedOver = performance.now()
    const answer = (reply) => {
      if (name === 'pickPhoto') photographed = performance.now()
      callback?.(reply)
    }
    invoke(space, name, { params, callback: answer })
  }

  window.serveTruck = async () => {
    await press('装车拍照')
    const opened = await waitFor('entry page', () => shown('确认装车') && performance.now())
    await waitFor('plate', () => shown('打字修改') && shown('黄土'))
    for (const row of document.querySelectorAll('[role=radiogroup]')) row.querySelector('button').click()
    handedOver = 0
    const confirmed = await press('确认装车')
    await waitFor('hand-over', () => handedOver)
    return { entry: opened - photographed, handOver: handedOver - confirmed }
  }
}

/** A shift in an excavator in one page, without a reload: its first loadings beside its last ones. */
export async function measureLoading(browser, address) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  await context.request.post(`${address}sim/control/signIn`, { data: { role: 10 } })
  await context.request.post(`${address}sim/control/phone`, { data: { hasMap: false } })

  const page = await context.newPage()
  await page.goto(`${address}#/digMachine/home`)
  await page.getByText('A01').click()
  await page.getByText('装车拍照').waitFor()
  return serveTrucks(page, installDriver, 200, {
    entry: "the photo's answer to the open entry page (ms)",
    handOver: 'tap on confirm to the native app (ms)',
  })
}
