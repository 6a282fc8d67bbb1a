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
  /** Shown after a map pin icon. */
  place?: string
  pictures?: string[]
  /** Turns a picture's path into its URL, instead of the default rule. */
  resolve?: (path: string) => string | undefined
  /** Stands for the pictures when there are none. */
  placeholder?: { icon?: string; text: string; isLacking?: boolean }
}
