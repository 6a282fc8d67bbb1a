const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'

/** Letters and digits, for file names, storage keys and the numbers of orders made without a network. */
export function randomString(length: number): string {
  const draws = Array.from(crypto.getRandomValues(new Uint32Array(length)))
  return draws.map((draw) => ALPHABET[draw % ALPHABET.length]).join('')
}
