import { listOf } from '@/utils/loose'
import { sanitizeDecimalInput } from '@/utils/text'

function loadImage(url: string) {
  let timer: ReturnType<typeof setTimeout>
  return new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image()
    timer = setTimeout(() => reject(new Error('图片处理超时')), 10000)
    image.addEventListener('load', () => resolve(image))
    image.addEventListener('error', () => reject(new Error('图片加载失败')))
    image.src = url
  }).finally(() => clearTimeout(timer))
}

/** The lower-left quarter of a weigh photo, where the display stands. */
export async function cropImage(url: string) {
  const image = await loadImage(url)
  const [width, height] = [image.width / 2, image.height / 2]
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  canvas.getContext('2d')!.drawImage(image, 0, height, width, height, 0, 0, width, height)
  return canvas.toDataURL('image/jpeg', 0.5)
}

/** The last line that can be a truck's weight in tonnes; empty when there is none. */
export function readWeight(lines?: { words?: string }[] | null) {
  const numbers = listOf(lines).map(({ words }) => Number(/\d+(\.\d?)?/.exec(words ?? '')?.[0]))
  const weights = numbers.filter((tonnes) => tonnes > 0 && tonnes < 100)
  return weights.pop()?.toFixed(1) ?? ''
}

/** What the field keeps of a typed weight: one decimal. */
export const filterData = (text: string) => sanitizeDecimalInput(text).replace(/(\.\d)\d/, '$1')

export const isWeight = (text: string) => Number(text) >= 0.1 && Number(text) <= 999.9
