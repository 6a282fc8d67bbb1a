/** What share links begin with: this web app, as the outside world reaches it. */
export const getPageBaseUrl = () =>
  window.AppBaseConfig.pageUrl + (window.location.href.includes('#') ? '/#/' : '/')

/** The address of a picture in the object storage. */
export const hostedUrl = (path: string) => window.AppBaseConfig.imgUrl + path

/** How much larger the page is drawn than the 375 px that its styles are written for. */
export const pageScale = () => parseFloat(getComputedStyle(document.documentElement).fontSize) / 37.5

export function getPlatform(): 'Android' | 'IOS' | undefined {
  const { userAgent } = navigator
  if (/Android|Linux/.test(userAgent)) return 'Android'
  if (/\(i[^;]+;( U;)? CPU.+Mac OS X/.test(userAgent)) return 'IOS'
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** A value of the page address. Chat apps add a query of their own before the "#", so both places count. */
export function getUrlQueryParam(name: string): string | null {
  const pairs = window.location.href.split(/[?&#]/).map((pair) => pair.split('=').map(decode))
  return pairs.find(([key]) => key === name)?.[1] ?? null
}

/** Fetches a text file synchronously: the start-up needs the version before its first request. */
export function syncGetText(url: string): string | null {
  const request = new XMLHttpRequest()
  request.open('GET', url, false)
  request.overrideMimeType('text/html;charset=utf-8')
  try {
    request.send()
  } catch {
    return null
  }
  const success = window.location.protocol === 'file:' ? 0 : 200
  return request.status === success ? request.responseText : null
}

/** Turns a picture into a data URL at its natural size, for pages that must show it without a network. */
export async function imageUrlToDataUrl(url: string): Promise<string> {
  const image = new Image()
  image.crossOrigin = 'anonymous'
  await new Promise((resolve, reject) => {
    image.onload = resolve
    image.onerror = () => reject(new Error(`Can't load ${url}`))
    image.src = url
  })
  const canvas = document.createElement('canvas')
  canvas.width = image.width
  canvas.height = image.height
  canvas.getContext('2d')!.drawImage(image, 0, 0)
  const extension = url.slice(url.lastIndexOf('.') + 1).toLowerCase()
  return canvas.toDataURL(`image/${extension}`)
}
