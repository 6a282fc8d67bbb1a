/*
 * Answers a posted sheet with its workbook, or null on failure.
 */
import { writeSheet, type Sheet } from './orderSheet'

addEventListener('message', ({ data }: MessageEvent<Sheet>) => {
  writeSheet(data).then(
    (file) => postMessage(file),
    () => postMessage(null),
  )
})
