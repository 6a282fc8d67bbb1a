/** Loads a player kit of the deployment. Gives nothing when it can't be had; a later call then tries again. */
export function kitLoader<Kit>(file: string, kit: () => Kit | undefined) {
  let loading: Promise<void> | undefined

  const runScript = () =>
    new Promise<void>((resolve) => {
      const script = Object.assign(document.createElement('script'), { src: `static/players/${file}` })
      script.onload = script.onerror = () => {
        script.remove()
        loading = undefined
        resolve()
      }
      document.head.append(script)
    })

  return async () => {
    if (!kit()) await (loading ??= runScript())
    return kit()
  }
}

/** Catches a player kit's errors, so that they don't break the page. */
export function attempt<Result>(call: () => Result) {
  try {
    return call()
  } catch {
    return undefined
  }
}
