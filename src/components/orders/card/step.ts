/** One step of a trip. */
export interface Step {
  /** One character; a dot stands there without it. */
  badge?: string
  title: string
  /** Beside the title: how far the trip has come, and what is wrong with it. */
  state?: string
  warning?: string
  time?: string
  lines?: (string | false | undefined)[]
  /** Stands behind a map pin. */
  place?: string
  pictures?: string[]
  /** Its own rule for their addresses. */
  resolve?: (path: string) => string | undefined
  /** Stands for the pictures when there are none. */
  placeholder?: { icon?: string; text: string; isLacking?: boolean }
}
