import { http } from './http'

/** For tests: the server answers every request with this. */
export function answerWith(data: unknown, status = 0) {
  http.send = async () => ({ code: 200, body: { status, data } })
}
