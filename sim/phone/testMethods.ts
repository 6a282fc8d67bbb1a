/*
 * Answers the calls that the test pages make to the phone. A group of names simply gets its
 * parameters back, places get one fixed city, and the user and position come from the shared
 * state. Picked photos are drawn and turned into bitmaps first.
 */
import { photo } from '../photo.ts'
import { ok, type Surroundings } from './methods.ts'

const city = { cityName: '深圳市', latitude: 22.5431, longitude: 114.0579 }

/** Plain Base64, without the data URL prefix. */
async function picked(count: number) {
  const picture = Object.assign(new Image(), { src: photo('照片') })
  // The size and the pixels are there only after decoding; the canvas would otherwise be drawn too
  // early.
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), {
    width: picture.width,
    height: picture.height,
  })
  canvas.getContext('2d')!.drawImage(picture, 0, 0)
  // `toDataURL` gives `data:image/png;base64,` and the content, so the part behind the comma is
  // the bare Base64.
  const [, image] = canvas.toDataURL().split(',')
  return { code: '0', message: '', data: Array.from({ length: count }, () => ({ image })) }
}

/** What only the test pages ask of the phone, or ask in other words than the app. */
export function testMethods({ state }: Pick<Surroundings, 'state'>) {
  const echo = (params: unknown) => ok(params)
  const echoed = [
    'hello',
    'toastHello',
    'initDone',
    'openAppBrowser',
    'call',
    'showShareMenu',
    'goToChat',
    'comment',
    'reply',
  ]
  return {
    ...Object.fromEntries(echoed.map((name) => [name, echo])),
    getCurrentUserInfo: () => ok({ userId: state.user?.id, token: state.user?.token }),
    getCurrentUserId: () => ok(state.user?.id),
    getCityName: () => city,
    changeCurrentLocation: () => city,
    showCityList: () => city,
    pickLocation: () => ok(state.position),
    // Source '0' gives two copies of the same image, any other source one.
    pickPhoto: ({ source }: { source: string }) => picked(source === '0' ? 2 : 1),
    pickPhotoFromCamera: () => ok(['photo1.png']),
    pickPhotos: () => ok(['photo1.png', 'photo2.png']),
  }
}
