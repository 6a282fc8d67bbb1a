/** The record in a JSON text, or `fallback` when there is none or it can't be read. */
export function parseJson<T>(text: unknown, fallback: T): T {
  if (typeof text !== 'string') return fallback
  try {
    return JSON.parse(text) ?? fallback
  } catch {
    return fallback
  }
}
