const releases = 300

/** Runs in the page: notes when the user taps, and when the phone is called. */
function installWatch() {
  const { NativeBridge } = window
  const { invoke } = NativeBridge
  const times = {}
  NativeBridge.invoke = (space, name, call) => {
    times[name] = performance.now()
    return invoke(space, name, call)
  }

  /** The button of that name, once it is on the screen. */
  const button = (name) =>
    new Promise((resolve, reject) => {
      const timer = setTimeout(() => reject(new Error(`No button ${name} at ${location.hash}`)), 20_000)
      const look = () => {
        const found = [...document.querySelectorAll('button')].find(
          (one) => one.textContent.trim() === name && one.offsetParent && !one.disabled,
        )
        if (!found) return requestAnimationFrame(look)
        clearTimeout(timer)
        resolve(found)
      }
      look()
    })

  /** One truck, from its scan to its release: how long the form and the hand-over took. */
  window.releaseTruck = async () => {
    const scan = await button('扫描车牌')
    scan.click()
    const confirm = await button('确认')
    const confirmed = performance.now()
    confirm.click()
    const release = await button('打印并放行')
    const form = performance.now() - confirmed
    const tapped = performance.now()
    release.click()
    await button('扫描车牌')
    return { form, handOver: times.outOrder - tapped }
  }
}
