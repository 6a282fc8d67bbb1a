import type { Id } from './loose'

/** For orders without a network, when no number was fetched in advance. */
export function makeLocalOrderSn(placeId: Id) {
  const seconds = Math.round(Date.now() / 1000)
  const random = Math.floor(Math.random() * 100)
  return `LXD${String(placeId).padStart(4, '0')}${seconds}${String(random).padStart(2, '0')}`
}
