import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { is } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'

/** Where to get a stored picture: the phone has it, or knows its place on the image host. */
export async function pictureSource(path: string) {
  const reply = await ask(jsbridge.getPic, { path })
  if (succeeded(reply)) return reply?.data?.pic
  const hosted = is(reply?.status, 1) && reply?.data?.path
  return hosted ? hostedUrl(hosted) : undefined
}
