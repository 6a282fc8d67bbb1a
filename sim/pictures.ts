import { drawPhoto } from './photo.ts'
import type { World } from './world.ts'

/** An uploaded picture, or a drawn one in its place. */
export function picture(world: World, path: string) {
  const [, type, text] = /^data:([^;]+);base64,(.*)$/s.exec(world.pictures.get(path) ?? '') ?? []
  if (type) return { type, body: Buffer.from(text, 'base64') }
  return {
    type: 'image/svg+xml',
    body: drawPhoto(
      path
        .split('/')
        .pop()
        ?.replace(/\.\w+$/, '') ?? '',
    ),
  }
}
