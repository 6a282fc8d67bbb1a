export interface DeviceSocketOptions {
  /** The kind of link: a device holds one connection for each. */
  type?: string
  reconnectInterval?: number
  /** Sends "ping" while the connection is open. */
  isHeartbeat?: boolean
  /** Called without an event when the connection was already open. */
  onOpen?: (event?: Event) => void
  onMessage?: (event: MessageEvent) => void
  onError?: (event: Event) => void
  onClose?: (event: CloseEvent) => void
}

export interface DeviceSocket {
  /** The current socket: every reconnect makes a new one. */
  readonly ws: WebSocket | null
  /** Data for a closed socket is lost. */
  send(data: string): void
  /** Ends the connection for good. */
  close(): void
}

interface Connection extends DeviceSocket {
  ws: WebSocket | null
  host: string
  /** Failed, and not open again since. */
  isBroken: boolean
  /** Ends the connection without calling any more callbacks. */
  abandon(): void
}

const heartbeatInterval = 30000
const maxReconnects = 10

const connections = new Map<string, Connection>()

/** The host of a device's address; empty for other addresses. */
const hostOf = (url: string) => /^ws:\/\/([^:/]*)/.exec(url)?.[1] ?? ''

function connect(key: string, url: string, options: DeviceSocketOptions) {
  let reports = options
  let isEnded = false
  let drops = 0
  let reconnect: ReturnType<typeof setTimeout> | undefined
  let heartbeat: ReturnType<typeof setInterval> | undefined

  const connection: Connection = {
    ws: null,
    host: hostOf(url),
    isBroken: false,
    send(data) {
      if (connection.ws?.readyState === WebSocket.OPEN) connection.ws.send(data)
    },
    close() {
      end()
      clearTimeout(reconnect)
      connection.ws?.close()
    },
    abandon() {
      reports = {}
      connection.close()
    },
  }

  function end() {
    isEnded = true
    if (connections.get(key) === connection) connections.delete(key)
  }

  function open() {
    let ws: WebSocket
    try {
      ws = new WebSocket(url)
    } catch {
      // The URL is invalid or blocked by the browser, so a retry would not help.
      end()
      reports.onError?.(new Event('error'))
      return
    }
    connection.ws = ws
    ws.onopen = (event) => {
      connection.isBroken = false
      drops = 0
      if (options.isHeartbeat) heartbeat = setInterval(() => connection.send('ping'), heartbeatInterval)
      reports.onOpen?.(event)
    }
    ws.onmessage = (event) => reports.onMessage?.(event)
    ws.onerror = (event) => {
      connection.isBroken = true
      reports.onError?.(event)
    }
    ws.onclose = (event) => {
      clearInterval(heartbeat)
      reports.onClose?.(event)
      if (isEnded) return
      drops += 1
      if (drops > maxReconnects) end()
      else reconnect = setTimeout(open, options.reconnectInterval || 3000)
    }
  }

  connections.set(key, connection)
  open()
  return connection
}

/**
 * Opens a WebSocket to a device in the site's network, and reconnects after a drop. If one is already open
 * it is reused, and keeps the callbacks it was opened with.
 */
export function openDeviceSocket(url: string, options: DeviceSocketOptions = {}): DeviceSocket {
  const key = `${options.type ?? 'default'}::${url}`
  const held = connections.get(key)
  if (held && !held.isBroken) {
    options.onOpen?.()
    return held
  }
  held?.abandon()
  return connect(key, url, options)
}

/** Closes the connections to devices that the site no longer has. */
export function closeDeviceSocketsExcept(hosts: string[] = []) {
  for (const connection of connections.values()) if (!hosts.includes(connection.host)) connection.close()
}
