import { serveTrucks } from './hands.mjs'

/** Runs in the page: lets a truck out as a quick guard would, and times what he waits for. */
function installGuard() {
  const { shown, waitFor, press } = window.hands
  const { invoke } = window.NativeBridge
  let handedOver = 0
  /** How long the phone took to find the truck's last release; that grows with the orders that it holds. */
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

  window.serveTruck = async () => {
    await press('扫描车牌')
    const confirmed = await press('确认')
    const opened = await waitFor('form', () => shown('打印并放行') && performance.now())
    await press('18 方')
    const released = await press('打印并放行')
    await waitFor('release', () => handedOver > released)
    return { form: opened - confirmed - searched, handOver: handedOver - released }
  }

  // Switches the plate check off, so that the guard confirms every plate.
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
  return serveTrucks(page, installGuard, 300, {
    form: 'confirmed plate to open form, without the phone (ms)',
    handOver: 'tap on release to the native app (ms)',
  })
}
