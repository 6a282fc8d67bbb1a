export interface HttpCall {
  method: 'get' | 'post'
  url: string
  /** Sent as JSON. */
  data?: object
  /** Sent in the address. */
  params?: object
  headers: Record<string, string>
  /** Milliseconds */
  timeout: number
  signal: AbortSignal
}

export interface HttpReply {
  code: number
  /** The parsed JSON, or the raw text when it isn't JSON. */
  body: unknown
}

/** Lists are sent like `ids[]=1&ids[]=2`, records as JSON text. */
function query(params: object) {
  const pairs = Object.entries(params).flatMap(([name, value]) =>
    Array.isArray(value) ? value.map((one) => [`${name}[]`, one]) : [[name, value]],
  )
  const texts = pairs
    .filter(([, value]) => (value ?? null) !== null)
    .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : value])
  return `?${new URLSearchParams(texts)}`
}

function read(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Rejects only on a network error or timeout; other code matches on those messages. Tests mock `send`. */
export const http = {
  send: ({ method, url, data, params, headers, timeout, signal }: HttpCall) =>
    new Promise<HttpReply>((resolve, reject) => {
      const call = new XMLHttpRequest()
      call.open(method, url + (params ? query(params) : ''))
      call.timeout = timeout
      if (data) call.setRequestHeader('Content-Type', 'application/json')
      for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)

      let neverLeft = false
      // Fires only if the body isn't out yet.
      call.upload.onerror = call.upload.ontimeout = () => (neverLeft = true)
      const fail = (message: string) => () => reject(Object.assign(new Error(message), { neverLeft }))

      call.onload = () => resolve({ code: call.status, body: read(call.responseText) })
      call.onerror = call.onabort = fail('Network Error')
      call.ontimeout = fail(`timeout of ${timeout}ms exceeded`)
      signal.addEventListener('abort', () => call.abort())
      call.send(data && JSON.stringify(data))
    }),
}
