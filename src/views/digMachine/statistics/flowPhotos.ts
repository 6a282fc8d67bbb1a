/*
 * Turns a loading's photo list into a thumbnail and two pictures, with drawn signs for one flagged
 * as manual.
 */
import { svgImage } from '@/components/maps/element'
import { is, type Id } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'

interface Photographed {
  is_manual?: Id
  image?: string[]
}

const sign = (text: string, size: number) =>
  svgImage(
    120,
    120,
    `<path d="M0 0h120v120H0z" fill="#eef4ff"/><text x="60" y="60" dy=".35em" font-size="${size}" text-anchor="middle" fill="#0b62dd">${text}</text>`,
  )

export const isSupplement = ({ is_manual }: Photographed) => is(is_manual, 1)

/** A loading that was recorded afterwards has no photo of the truck's entry. */
export function photosOf(loading: Photographed) {
  // Index 0 is the entry and 1 the loaded truck. A missing path becomes an empty string, so
  // neither photo moves into the other's place.
  const [entry, loaded] = [0, 1].map((place) =>
    loading.image?.[place] ? hostedUrl(loading.image[place]) : '',
  )
  return isSupplement(loading)
    ? { thumb: sign('补录', 28), images: [sign('无进场照片', 12), loaded] }
    : { thumb: entry, images: [entry, loaded] }
}
