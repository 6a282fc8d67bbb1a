/*
 * Unpacks an .xlsx file, which is a zip archive of XML parts, and turns its first sheet into rows
 * of numbers and strings. The shared strings are read first, because text cells hold only an index
 * into them.
 */
import { inflateRawSync } from 'node:zlib'

/** The files in a zip archive, by their names. */
function unzip(archive: Buffer) {
  const files: Record<string, string> = {}
  const end = archive.lastIndexOf('PK\x05\x06')
  // At offset 16 the end record keeps the position of the central directory, whose entries run on
  // up to that record.
  let entry = archive.readUInt32LE(end + 16)
  while (entry < end) {
    const [name, extra, comment] = [28, 30, 32].map((at) => archive.readUInt16LE(entry + at))
    const header = archive.readUInt32LE(entry + 42)
    // The local header has its own lengths for the name and the extra field, which can differ from
    // those in the directory.
    const start = header + 30 + archive.readUInt16LE(header + 26) + archive.readUInt16LE(header + 28)
    const packed = archive.subarray(start, start + archive.readUInt32LE(entry + 20))
    const isPacked = archive.readUInt16LE(entry + 10) !== 0
    files[archive.toString('utf8', entry + 46, entry + 46 + name)] = String(
      isPacked ? inflateRawSync(packed) : packed,
    )
    entry += 46 + name + extra + comment
  }
  return files
}

const found = (text: string, pattern: RegExp) => [...text.matchAll(pattern)]

/** The rows of the first sheet of an .xlsx file. An empty cell is ''. */
export function readSheet(file: Buffer) {
  const files = unzip(file)
  const texts = found(files['xl/sharedStrings.xml'], /<si>(.*?)<\/si>/gs).map(([, one]) =>
    one.replace(/<[^>]*>/g, ''),
  )
  return found(files['xl/worksheets/sheet1.xml'], /<row\b[^>]*>(.*?)<\/row>/gs).map(([, row]) =>
    found(row, /<c\b([^>]*?)(?:\/>|>(?:<v>(.*?)<\/v>)?<\/c>)/gs).map(([, attributes, value]) => {
      if (value === undefined) return ''
      return attributes.includes('t="s"') ? texts[Number(value)] : Number(value)
    }),
  )
}
