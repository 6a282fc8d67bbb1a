import { jsbridge, succeeded } from '@/api/jsbridge'
import { parseJson } from '@/utils/json'
import { syncGetText } from '@/utils/page'
import { decodeVersionText } from '@/utils/text'

/** Sent with every request: `name/value;` for each member but the network, which changes. */
const platformText = ({ network: _, ...info }: AppInfo) =>
  Object.entries(info)
    .map(([name, value]) => `${name}/${String(value)};`)
    .join('')
    .trim()

/** Asks the native app about itself and the phone. */
export function describePhone() {
  jsbridge.getVersion({}, (reply) => {
    if (!succeeded(reply) || !reply.data) return
    window.appInfo = reply.data
    window.appVersion = reply.data.appVersion
    window.platformInfo = platformText(reply.data)
  })
}

/** The version of this web part stands in `app.txt` beside the page; without it requests carry a default. */
export function readWebVersion() {
  try {
    const file = window.versionFile ?? syncGetText('app.txt') ?? ''
    const text = decodeVersionText(decodeVersionText(file))
    const version = parseJson<{ webVersion?: string } | null>(text, null)
    if (version) window.webVersion = version.webVersion || ''
  } catch {
    // No version file: nothing depends on it.
  }
}
