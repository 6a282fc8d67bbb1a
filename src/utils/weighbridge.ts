/** Kilograms in a weighbridge's frame: after the "+" come six digits and the tenths. 0 without a weight. */
export function parseWeighbridgeWeight(frame: string): number {
  const digits = frame.split('+')[1] ?? ''
  return parseFloat(`${digits.slice(0, 6)}.${digits.slice(6, 7)}`) || 0
}
