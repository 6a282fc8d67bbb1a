import { hostedUrl } from '@/utils/page'
import { randomString } from '@/utils/randomString'

/** Either a path in the object storage, a whole address, or a picture that is still on this phone. */
export const avatarUrl = (avatar: string) =>
  /^(https?:\/\/|blob:)/.test(avatar) ? avatar : hostedUrl(avatar)

export const avatarPath = (userId: number, fileName: string) => {
  const extension = /\.([^.]+)$/.exec(fileName)?.[1] ?? 'png'
  return `uploader/avatar/${Date.now()}_${userId}_${randomString(16)}.${extension}`
}

/**
 * The picture in the phone's answer. The album answers a list, the camera the picture itself: a file,
 * an address, or Base64 with or without its type.
 */
export async function pickedFile(data: unknown): Promise<File> {
  const first = [data].flat()[0] as { image?: unknown } | string | null | undefined
  const picture = (typeof first === 'object' && first?.image) || first
  if (!picture) throw new Error('未获取到图片')
  if (typeof picture !== 'string') return picture as File

  const isAddress = /^(https?:\/\/|data:)/.test(picture)
  const blob = await (await fetch(isAddress ? picture : `data:image/jpeg;base64,${picture}`)).blob()
  return new File([blob], 'avatar.jpg', { type: blob.type || 'image/jpeg' })
}

const SIDE = 800

/** Where a picture lies on a square that it covers; what juts out is cut off on both sides alike. */
export function coverSquare(width: number, height: number) {
  const scale = Math.max(SIDE / width, SIDE / height)
  const [w, h] = [width * scale, height * scale]
  return [(SIDE - w) / 2, (SIDE - h) / 2, w, h] as const
}

async function loadPicture(file: File) {
  const picture = new Image()
  const url = URL.createObjectURL(file)
  try {
    await new Promise((resolve, reject) => {
      picture.onload = resolve
      picture.onerror = () => reject(new Error('图片加载失败'))
      picture.src = url
    })
    return picture
  } finally {
    URL.revokeObjectURL(url)
  }
}

/** Whatever the camera delivers becomes a JPEG of 800 × 800 pixels. */
export async function squareJpeg(file: File): Promise<File> {
  const picture = await loadPicture(file)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = SIDE
  const context = canvas.getContext('2d')!
  context.fillStyle = '#f5f5f5'
  context.fillRect(0, 0, SIDE, SIDE)
  context.drawImage(picture, ...coverSquare(picture.naturalWidth, picture.naturalHeight))
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.92))
  if (!blob) throw new Error('图片转换失败')
  const name = (file.name || 'avatar.png').replace(/\.[^.]+$/, '.jpg')
  return new File([blob], name, { type: 'image/jpeg' })
}
