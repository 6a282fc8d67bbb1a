import type { Id } from '@/utils/loose'

/** A number that is drawn above its label. `figuresFrom` makes it. */
export interface Figure {
  label: string
  text: string
  unit?: string
}

type Value = Id | null | undefined

/** A number as people read it: "-" until there is an answer, and 0 for what the answer lacks. */
export const figureFrom = (answer: unknown, value: Value) => (answer ? String(value || 0) : '-')

/** `figureFrom` for numbers side by side. */
export const figuresFrom = <Row extends { value: Value; unit?: string }>(answer: unknown, rows: Row[]) =>
  rows.map(({ value, unit, ...row }) => ({
    ...row,
    text: figureFrom(answer, value),
    unit: answer ? unit : undefined,
  }))
