import { oneAtATime } from '@/utils/oneAtATime'

/**
 * Lets what belongs to a list ask one after another: `inTurn(job)`. Once `list()` gives another object, the jobs
 * that still wait are dropped, and the new ones wait for none of the old.
 */
export function turnsOf(list: () => object | undefined) {
  let current = list()
  let queue = oneAtATime()

  return (job: () => unknown) => {
    const mine = list()
    if (mine !== current) queue = oneAtATime()
    current = mine
    queue(() => mine === list() && job())
  }
}

export type InTurn = ReturnType<typeof turnsOf>
