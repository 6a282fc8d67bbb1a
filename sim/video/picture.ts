/** Whether a stream comes through: not without a network, nor while the video service fails. */
export const hasSignal = () =>
  fetch('/sim/video/signal').then(
    (reply) => reply.json().catch(() => false),
    () => false,
  )

function draw(canvas: HTMLCanvasElement, caption: string) {
  // The canvas is never cleared: the first box covers all of its 640 by 360 pixels and so wipes
  // the previous frame.
  const pen = canvas.getContext('2d')!
  const box = (colour: string, ...place: [number, number, number, number]) => {
    pen.fillStyle = colour
    pen.fillRect(...place)
  }
  // Swings between -1 and 1 about every 5.7 seconds, so x runs from 410 to 470 and y from 160 to
  // 260.
  const swing = Math.sin(Date.now() / 900)
  const [x, y] = [440 + 30 * swing, 210 + 50 * swing]
  box('#a9c9e8', 0, 0, 640, 360)
  box('#9a7b55', 0, 270, 640, 90)
  box('#333', 110, 244, 180, 26)
  box('#f2b01e', 130, 190, 140, 54)
  box('#f2b01e', 190, 140, 80, 50)
  pen.strokeStyle = '#f2b01e'
  pen.lineWidth = 18
  pen.stroke(new Path2D(`M260 200L370 ${110 + 25 * swing}L${x} ${y}`))
  // Centred on the end of the arm. Its dark fill also stays in force for the text below.
  box('#333', x - 25, y - 8, 50, 36)
  pen.font = '20px monospace'
  pen.fillText(`${new Date().toTimeString().slice(0, 8)} ${caption}`, 12, 28)
}

/** An excavator at work. Gives the function that stops it. */
export function showPicture(host: HTMLElement, caption: string) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 })
  canvas.style.cssText = 'display: block; width: 100%; height: 100%; object-fit: contain'
  host.prepend(canvas)
  // The timer first fires after 100 ms; without this call the canvas would stay blank until then.
  draw(canvas, caption)
  const timer = setInterval(() => draw(canvas, caption), 100)

  // For journeys, which look for pictures that still run.
  const count = (change: number) => (window.runningPictures = (window.runningPictures ?? 0) + change)
  let isRunning = true
  count(1)
  return () => {
    clearInterval(timer)
    // Stopping twice must lower the shared count only once.
    if (isRunning) count(-1)
    isRunning = false
  }
}

export function showError(host: HTMLElement) {
  const line = Object.assign(document.createElement('p'), { textContent: '视频流连接失败' })
  line.style.cssText = 'margin: 25% 0 0; text-align: center'
  host.prepend(line)
}

declare global {
  interface Window {
    runningPictures?: number
  }
}
