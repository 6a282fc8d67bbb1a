import { pathsOf } from '@/components/orders/pictures/pictures'
import { parseJson } from '@/utils/json'

interface WithPhotos {
  /** A list, or paths joined by ",". */
  img_url?: string | string[] | null
  /** The name of `img_url` in a record of the phone. */
  imgUrl?: string
  path_url?: string | null
}

export function listedPhotos({ img_url, imgUrl }: WithPhotos) {
  const paths = img_url?.length ? img_url : imgUrl
  return pathsOf(typeof paths === 'string' ? paths.split(',') : paths)
}

/** The photos of the loading and of the weighing. With `asListed` the former never come from `path_url`. */
export function loadingPhotos(order: WithPhotos, { asListed = false } = {}) {
  const listed = listedPhotos(order)
  if (!listed.length) return { loading: [], weighing: [] }
  const groups = parseJson<{ diggerIn?: string[]; weightometerUrl?: string[] } | null>(order.path_url, null)
  return {
    loading: asListed || !groups?.diggerIn ? listed : pathsOf(groups.diggerIn),
    weighing: pathsOf(groups?.weightometerUrl),
  }
}
