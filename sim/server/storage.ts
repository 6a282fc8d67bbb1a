import { buffer } from 'node:stream/consumers'
import { send } from '../http.ts'
import type { Exchange } from '../routes.ts'
import { perWorld } from '../world.ts'

/** Of the uploads in progress, by path. */
const partsOf = perWorld(() => new Map<string, Buffer[]>())

/** The object storage takes a file whole or in parts. The image host then serves it. */
export async function store({ request, response, world, path, query }: Exchange) {
  const body = await buffer(request)
  const parts = partsOf(world)
  if (query.has('uploads')) parts.set(path, [])
  else if (query.has('partNumber')) parts.get(path)![Number(query.get('partNumber')) - 1] = body
  else {
    const file = query.has('uploadId') ? Buffer.concat(parts.get(path)!) : body
    world.pictures.set(path, `data:application/octet-stream;base64,${file.toString('base64')}`)
    parts.delete(path)
  }
  response.setHeader('ETag', '"any"')
  send(response, '<Result><UploadId>any</UploadId></Result>', 'application/xml')
}
