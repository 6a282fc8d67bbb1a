import { ask, jsbridge } from '@/api/jsbridge'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import type { SiteConfig } from '@/utils/config'
import { PHOTOS_TO_STAMP } from '@/utils/local_key'
import { listOf } from '@/utils/loose'
import { handOverExitPhotos, type ReleasePhotos } from './afterRelease'
import type { OrderPhoto } from './releaseOrder'
import { releaseWatermark, type Release, type ReleaseWatermark } from './watermark'

/**
 * A release whose photos still need the site's watermark. It is noted on the phone, without their pictures, until
 * the phone has taken them over: the app may be killed before.
 */
interface Note {
  photos: ReleasePhotos
  watermark: ReleaseWatermark
}

let notes: Note[] = []
/** Whether `notes` has those that the phone kept when the app was killed. Until then nothing is saved over them. */
let isRead = false

/** A phone that can't save the notes must not hold up the release. */
function save() {
  if (isRead) void saveNativeJSON(PHOTOS_TO_STAMP, notes).catch(() => {})
  else void finishExitPhotos()
}

function forget(note: Note) {
  notes = notes.filter((one) => one !== note)
  save()
}

const withoutPictures = (photos: OrderPhoto[]) => photos.map(({ path }) => ({ url: '', path }))

/** Call it before the order is handed over, and `handOver` once the phone has answered. */
export function noteExitPhotos(release: Release, settings: SiteConfig['in_out']) {
  const { userId, path, extraImgPath, sceneImg } = release.orderInfo
  const watermark = releaseWatermark(release, settings)
  const photos = {
    ...{ userId, path },
    extraImgPath: withoutPictures(extraImgPath),
    sceneImg: withoutPictures(sceneImg),
  }
  const note = watermark && { photos, watermark }
  if (note) {
    notes.push(note)
    save()
  }
  return {
    async handOver() {
      await handOverExitPhotos(release.orderInfo, watermark)
      if (note) forget(note)
    },
    /** For an order that could not be handed over: passes the failure on. */
    giveUp(failure: unknown): never {
      if (note) forget(note)
      throw failure
    },
  }
}

async function withPicture({ path = '' }: OrderPhoto): Promise<OrderPhoto> {
  const reply = await ask(jsbridge.getPic, { path })
  return { path, url: reply?.data?.pic ?? '' }
}

/** Hands over the photos that were noted when the app was killed, whoever has released their trucks. */
export async function finishExitPhotos() {
  if (isRead) return
  const kept = await getNativeJSON<Note[]>(PHOTOS_TO_STAMP, true).catch(() => undefined)
  // A second call may have read them meanwhile.
  if (kept === undefined || isRead) return
  isRead = true
  const earlier = listOf(kept || [])
  notes.push(...earlier)
  save()
  for (const note of earlier) {
    const sceneImg = await Promise.all(note.photos.sceneImg.map(withPicture))
    await handOverExitPhotos({ ...note.photos, sceneImg }, note.watermark)
    forget(note)
  }
}
