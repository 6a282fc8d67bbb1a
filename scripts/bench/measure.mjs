export const median = (numbers = []) => [...numbers].sort((a, b) => a - b)[Math.floor(numbers.length / 2)]

/** Some things have no counterpart in the empty page. */
export const short = (number) => (Number.isFinite(number) ? Number(number.toPrecision(3)) : '')

/** Returns a function that measures the page's memory, in megabytes. */
export async function openScales(page) {
  const devtools = await page.context().newCDPSession(page)
  return async () => {
    // Lets the last pages' requests and timers finish.
    await page.waitForTimeout(5000)
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
}
