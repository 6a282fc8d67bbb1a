import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { hostedUrl } from '@/utils/page'

/** The photo of an order stored on the phone. The first reply may name another path, which is read next. */
export async function heldPhoto(path: string) {
  const first = await ask(jsbridge.getPic, { path })
  const { pic, path: place } = first?.data ?? {}
  if (!succeeded(first) || !pic) return place || hostedUrl(path)
  const second = place ? await ask(jsbridge.getPic, { path: place }) : null
  return (succeeded(second) && second?.data?.pic) || pic
}
