/**
 * Drops late answers: `const newest = latestOnly()`, then for each question `const isNewest = newest()`,
 * and after the answer `if (!isNewest()) return`. `newest()` alone drops what is still on its way.
 */
export function latestOnly() {
  let current = 0
  return () => {
    const mine = ++current
    return () => mine === current
  }
}
