import { browserScreen } from './phone/screen.ts'

const fetch = window.fetch.bind(window)

// A form that the page sends to the object storage stays in this world.
window.fetch = async (address, options) => {
  const url = address instanceof Request ? address.url : address.toString()
  if (!url.includes('.aliyuncs.com')) return fetch(address, options)
  const { key, file } = Object.fromEntries(options?.body as FormData)
  const pic = await browserScreen.download(URL.createObjectURL(file as File))
  return fetch('/sim/api/native/picture', { method: 'POST', body: JSON.stringify({ path: key, pic }) })
}
