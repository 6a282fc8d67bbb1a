/*
 * Replaces the page's fetch and XMLHttpRequest so that object storage requests go to local paths.
 * Form uploads through fetch become JSON with the picture as a data URL.
 */
import { browserScreen } from './phone/screen.ts'

/**
 * Kept before window.fetch is replaced, or the replacement would call itself. Fetch also needs the
 * window as its this.
 */
const fetch = window.fetch.bind(window)

const inThisWorld = (url: string) => url.replace(/^https:\/\/[^/]+\.aliyuncs\.com(:\d+)?\//, '/sim/storage/')

// Redirects the page's object storage requests to this simulated world.
window.fetch = async (address, options) => {
  const url = address instanceof Request ? address.url : address.toString()
  if (!url.includes('.aliyuncs.com')) return fetch(address, options)
  if (!(options?.body instanceof FormData)) return fetch(inThisWorld(url), options)
  const { key, file } = Object.fromEntries(options.body)
  const pic = await browserScreen.download(URL.createObjectURL(file as File))
  return fetch('/sim/api/native/picture', { method: 'POST', body: JSON.stringify({ path: key, pic }) })
}

window.XMLHttpRequest = class extends XMLHttpRequest {
  open(method: string, address: string | URL, isAsync = true) {
    super.open(method, inThisWorld(String(address)), isAsync)
  }
}
