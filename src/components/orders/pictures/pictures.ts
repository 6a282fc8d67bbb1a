import { showImagePreview } from 'vant'
import { shallowReactive } from 'vue'
import { ask, jsbridge, succeeded, type BridgeReply } from '@/api/jsbridge'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { loadingInfoOf } from '@/components/orders/siteOrder'
import { parseJson } from '@/utils/json'
import { listOf } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'

/** Pictures that were read from the phone, by path. */
export type ImgBox = Record<string, string>

type Paths = string | (string | null | undefined)[] | null | undefined

/** Single paths and lists of them as one list, without the empty ones. */
export const pathsOf = (...groups: Paths[]) =>
  groups.flat().filter((path): path is string => typeof path === 'string' && path !== '')

/** The paths in the JSON text of a list. */
export const pathsIn = (text: unknown) => pathsOf(listOf(parseJson<string[]>(text, [])))

/** For servers that send either a full URL or a path. */
export const photoUrl = (path?: string | null) =>
  !path || path.startsWith('http') ? (path ?? '') : hostedUrl(path)

/** Empty for a picture that only the phone has, until that has been read. */
export const pictureUrl = (path: string, imgBox?: ImgBox) =>
  imgBox?.[path] || (path.includes('/') ? hostedUrl(path) : '')

export const previewGroup = (images: string[], startPosition = 0, { closeable = false } = {}) =>
  void showImagePreview({ images, startPosition, closeable })

/** All pictures of an order that the phone holds. */
export const heldPictures = (order: NativeSiteOrder) =>
  pathsOf(
    order.in_img_path,
    order.out_img_path,
    order.extra_img_paths,
    order.scene_img_paths,
    loadingInfoOf(order)?.img_url,
  )

/** Fills `imgBox` as the phone answers. What it can't give is shown from the image host. */
export function useNativePictures() {
  const imgBox = shallowReactive<ImgBox>({})

  async function load(path: string) {
    function take(reply: BridgeReply<{ pic?: string }> | null) {
      imgBox[path] = (succeeded(reply) && reply?.data?.pic) || hostedUrl(path)
    }
    take(await ask(jsbridge.getPic, { path }, take))
  }

  return {
    imgBox,
    loadNativePictures: (paths: Paths) => new Set(pathsOf(paths)).forEach((path) => void load(path)),
    /** Frees the pictures: they are large, and the keep-alive page is never unmounted. */
    forgetPictures: () => Object.keys(imgBox).forEach((path) => delete imgBox[path]),
  }
}
