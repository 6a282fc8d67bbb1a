/**
 * Types the browser lookup, which throws rather than return nothing.
 */
export function findChromium(): string
