import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { getNativeJSON, saveNativeJSON } from '@/api/nativeStore'
import { latestOnly } from '@/utils/latestOnly'
import { hostedUrl } from '@/utils/page'
import type { SelectedSite } from './siteConfig'

/** Part of the site store: the logo on the tickets of the selected site. */
export const siteLogoState = () => ({
  logoBase64: '',
  /** Its address, also while it is being loaded. */
  logoUrl: '',
})

type State = ReturnType<typeof siteLogoState> & { Selected: Pick<SelectedSite, 'id' | 'logo'> }

interface Logo {
  url?: string
  base64?: string
}

/** The phone's copy serves while the logo's address is the same. */
async function fetchLogo(key: string, url: string) {
  const stored = await getNativeJSON<Logo>(key, true).catch(() => null)
  if (stored && stored.url === url && stored.base64) return stored.base64
  const reply = await ask(jsbridge.downloadBase64, { url })
  const base64 = succeeded(reply) && reply?.data?.base64
  if (base64) saveNativeJSON(key, { ...reply.data, url }).catch(() => {})
  return base64
}

const newest = latestOnly()

/** Loads the logo unless it is there. After a failure that happens again the next time the site is selected. */
export async function loadLogo(state: State) {
  const { id, logo } = state.Selected
  const url = logo?.trim() ? hostedUrl(logo) : ''
  if (url === state.logoUrl) return
  const isNewest = newest()
  Object.assign(state, { logoBase64: '', logoUrl: url })
  const logoBase64 = url && (await fetchLogo(`logoBase64_${id}`, url))
  // A site without a logo may have been selected meanwhile.
  if (isNewest() && url === state.logoUrl) Object.assign(state, logoBase64 ? { logoBase64 } : siteLogoState())
}
