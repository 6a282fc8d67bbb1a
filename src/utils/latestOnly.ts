/**
 * Drops late answers: `const newest = latestOnly()`, then before each request `const isNewest = newest()`,
 * and after it `if (!isNewest()) return`. Calling `newest()` alone outdates all pending requests.
 */
export function latestOnly() {
  let current = 0
  return () => {
    const mine = ++current
    return () => mine === current
  }
}
