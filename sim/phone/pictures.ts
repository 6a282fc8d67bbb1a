/*
 * Plays the phone's camera for the app. Plates come from a list in the shared state, and every
 * picture is drawn from a plate or title instead of being taken. A new picture is stored under a
 * fresh path and, when it is to be uploaded, also put in the outbox. Later calls find it again by
 * that path, to stamp it or to hand it back to the page.
 */
import { Role } from '../../src/utils/roles.ts'
import type { HeldOrder } from '../data/handedOver.ts'
import { photo, stamp } from '../photo.ts'
import { no, ok, type NativeMethods, type Surroundings } from './methods.ts'
import type { Outbox } from './outbox.ts'

/** Milliseconds after a loading photo in which the phone reads its plate. */
const READING_TIME = 100

/**
 * The day is that of UTC, as toISOString gives it: 2026-03-12 becomes `uploader/20260312/`,
 * followed by at most 13 random characters in base 36.
 */
const newPath = () => {
  const today = new Date().toISOString().slice(0, 10).replace(/-/g, '')
  return `uploader/${today}/${Math.random().toString(36).slice(2, 15)}.png`
}

/** The camera, and the pictures that the phone keeps and uploads. */
export function pictures({ state, change, storage, screen, page, server }: Surroundings, outbox: Outbox) {
  const read = (path: string) => storage.get<string>(`picture/${path}`)

  async function keep(path: string, pic: string, upload: boolean) {
    await storage.set(`picture/${path}`, pic)
    if (upload) await outbox.add('/native/picture', { path, pic })
  }

  /** The truck in front of the camera; it then drives on. */
  function nextPlate() {
    const [plate, ...others] = state.plates
    // The list rotates and never gets shorter: plates A, B, C give A and leave B, C, A.
    change({ plates: [...others, plate] })
    return plate
  }

  async function lastTicket() {
    const orders = await storage.all<HeldOrder>('order/')
    const [last] = orders.sort((a, b) => (String(a.finish_time) < String(b.finish_time) ? 1 : -1))
    // Without any held order this is undefined, which ScanQrCode answers as a failure.
    return last && `${window.AppBaseConfig.infoUrl}/g?o=${last.order_sn}&t=1`
  }

  // A failed call ends as empty text, like a reply without a ticket, so that ScanQrCode can answer
  // `no` instead of rejecting.
  const ticketAtGate = (isSoilTicket: boolean) =>
    server('/native/ticketAtGate', { isSoilTicket }).then(
      ({ data }) => (typeof data === 'string' ? data : ''),
      () => '',
    )

  return {
    async ScanPlate({ projectName, notUploadnow }) {
      const plateNumber = nextPlate()
      const path = newPath()
      const pic = photo(plateNumber, projectName)
      await keep(path, pic, notUploadnow === '0')
      const reply = ok({ plateNumber, pic, image: photo(plateNumber), path, angle: 75 })
      // For a page that misses the answer.
      await storage.set('key/ios_plate', reply)
      return reply
    },
    /** A chosen code is read once. Without one it reads the last ticket, or the next at a dumping site. */
    async ScanQrCode({ type }) {
      const isAtDump = (state.user?.roles as Role[] | undefined)?.includes(Role.placeAdmin)
      const content = state.qrCode || (await (isAtDump ? ticketAtGate(type === '2') : lastTicket()))
      change({ qrCode: '' })
      return content ? ok({ content }, { code: 0 }) : no('没有二维码')
    },
    async pickPhoto({ source, watermarkContent, notUploadnow }) {
      const path = newPath()
      const plate = source === '6' ? nextPlate() : undefined
      const image = photo(plate ?? '照片', watermarkContent)
      // A missing `notUploadnow` uploads here, whereas ScanPlate uploads only on an explicit '0'.
      await keep(path, image, notUploadnow !== '1')
      // The answer holds only the picture, so the plate follows in a page call of its own.
      if (plate) setTimeout(page, READING_TIME, 'picToText', ok({ words_result: [{ words: plate }] }))
      return ok(String(source) === '0' ? [{ image, path }] : image, { path })
    },
    uploadPic: ({ path, pic }) => keep(path, pic, true),
    async drawWatermark({ watermarksData }) {
      for (const { ossPic, watermarks } of watermarksData) {
        const pic = await read(ossPic)
        // The stamped picture replaces the plain one under the same path and is queued for upload.
        // Paths that the phone doesn't hold are skipped.
        if (pic) await keep(ossPic, stamp(pic, watermarks as Parameters<typeof stamp>[1]), true)
      }
    },
    async getPic({ path }) {
      const pic = await read(path)
      // The failure still carries the path, so the page can tell which picture is missing.
      return pic ? ok({ pic, path }) : { ...no('没有图片'), data: { path } }
    },
    downloadBase64: ({ url }) =>
      screen.download(url).then(
        (base64) => ok({ base64 }),
        () => no('下载失败'),
      ),
  } satisfies Partial<NativeMethods>
}
