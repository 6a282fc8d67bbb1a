import { cleanText } from '@/utils/text'

const row = { type: 'textarea', rows: 1, autosize: true, required: true } as const

/** Properties of a required `Field` that grows with its text, and whose value is picked elsewhere. */
export const pickedRow = { ...row, readonly: true, isLink: true }

/** Like `pickedRow`, for typed text. Only edits are cleaned: an untouched text stays as it was saved. */
export const typedRow = (saved: string, maxlength: number) => ({
  ...row,
  maxlength: Math.max(maxlength, saved.length),
  formatter: (text: string) => (text === saved ? text : cleanText(text, { spaces: true })),
})
