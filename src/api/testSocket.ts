import { vi } from 'vitest'

/** For tests: a fake WebSocket that the test controls. */
export class TestSocket {
  static readonly OPEN = 1
  static all: TestSocket[] = []

  readyState = 0
  sent: string[] = []
  onopen?: (event: Event) => void
  onmessage?: (event: { data: unknown }) => void
  onerror?: (event: Event) => void
  onclose?: (event: Event) => void

  constructor(readonly url: string) {
    if (url.includes(' ')) throw new SyntaxError('invalid address')
    TestSocket.all.push(this)
  }

  send(data: string) {
    this.sent.push(data)
  }
  /** The close event fires asynchronously, as in a browser. */
  close() {
    if (this.readyState < 2) this.readyState = 2
  }

  accept() {
    this.readyState = 1
    this.onopen?.(new Event('open'))
  }
  receive(data: unknown) {
    this.onmessage?.({ data })
  }
  drop() {
    this.readyState = 3
    this.onclose?.(new Event('close'))
  }
  fail() {
    this.onerror?.(new Event('error'))
    this.drop()
  }
}

export const latestSocket = () => TestSocket.all[TestSocket.all.length - 1]
/** The URLs of the sockets that are not closed yet. */
export const liveSockets = () =>
  TestSocket.all.filter(({ readyState }) => readyState < 2).map(({ url }) => url)

export function useTestSockets() {
  TestSocket.all = []
  vi.stubGlobal('WebSocket', TestSocket)
}
