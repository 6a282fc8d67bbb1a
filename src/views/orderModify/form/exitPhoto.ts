import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { hostedUrl } from '@/components/orders/pictures/pictures'

/** The photo of an order that the phone holds. Its first answer tells where it keeps the picture itself. */
export async function heldPhoto(path: string) {
  const first = await ask(jsbridge.getPic, { path })
  const { pic, path: place } = first?.data ?? {}
  if (!succeeded(first) || !pic) return place || hostedUrl(path)
  const second = place ? await ask(jsbridge.getPic, { path: place }) : null
  return (succeeded(second) && second?.data?.pic) || pic
}
