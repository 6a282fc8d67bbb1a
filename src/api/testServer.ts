import axios from 'axios'

/** For tests: the server answers every request with this. */
export function answerWith(data: unknown, status = 0) {
  axios.defaults.adapter = async (config) => ({
    data: { status, data },
    status: 200,
    statusText: 'OK',
    headers: {},
    config,
  })
}
