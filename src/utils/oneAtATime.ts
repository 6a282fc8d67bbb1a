/** A queue: `const inTurn = oneAtATime()`, then each `inTurn(job)` begins when those before it have ended. */
export function oneAtATime() {
  let last: Promise<unknown> = Promise.resolve()
  return (job: () => unknown) => void (last = last.then(job).catch(() => {}))
}
