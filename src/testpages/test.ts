/*
 * Tries out a weighbridge over a WebSocket: it opens the connection on loading, alerts each stage
 * and writes the parsed weight into the page's `test` element.
 */
import { parseWeighbridgeWeight } from '@/utils/weighbridge'

/** `?host=` names another weighbridge. */
const host = new URLSearchParams(location.search).get('host') ?? '192.168.1.200'

alert(12)
const socket = new WebSocket(`ws://${host}:6432`)
// TextDecoder needs a buffer; by default the browser would deliver binary messages as Blobs, which
// it can't decode.
socket.binaryType = 'arraybuffer'
alert(JSON.stringify({ socket }))

socket.onopen = () => {
  alert(3)
  console.log('已连接到WebSocket服务')
}

socket.onmessage = ({ data }: MessageEvent<string | ArrayBuffer>) => {
  console.log('收到服务端消息:', data)
  if (typeof data === 'string') return
  const frame = new TextDecoder().decode(data)
  console.log(frame)
  // A frame without a plus sign is only logged, and the weight shown before stays.
  if (!frame.includes('+')) return
  const weight = parseWeighbridgeWeight(frame)
  console.log('weight>>', weight)
  document.getElementById('test')!.textContent = String(weight)
}

socket.onclose = () => {
  alert('onclose')
  console.log('WebSocket连接已关闭')
}

socket.onerror = (error) => {
  alert('onerror')
  console.log('WebSocket发生错误:', error)
}
