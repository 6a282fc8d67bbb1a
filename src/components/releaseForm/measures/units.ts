/**
 * The two units of measure on offer, by id and title.
 */
export const units = [
  { id: 1, title: '方数' },
  { id: 2, title: '吨数' },
]
