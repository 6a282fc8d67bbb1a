/** Modules that the same pages need. */
export interface File {
  /** A bit for each of these pages. */
  pages: bigint
  modules: string[]
  imports: string[]
  /** In characters of source. */
  size: number
}

/** So much source comes to a slow phone in the time that one more file takes. */
const costOfFile = 100_000

const count = (pages: bigint) => pages.toString(2).replace(/0/g, '').length
const cost = (pages: bigint, size: number) => count(pages) * (size + costOfFile)

/** Joins two files wherever that saves time over all pages. No home loads more for it. */
export function joinFiles(files: Map<bigint, File>, homes: bigint) {
  const fileOf = new Map([...files.values()].flatMap((file) => file.modules.map((id) => [id, file])))

  /** What a file imports, all its pages must need anyway: so two files never need each other. */
  function mayJoin(a: File, b: File) {
    const pages = a.pages | b.pages
    const isNeeded = (id: string) => {
      const file = fileOf.get(id)
      return !file || file === a || file === b || (pages & ~file.pages) === 0n
    }
    return ((a.pages ^ b.pages) & homes) === 0n && a.imports.every(isNeeded) && b.imports.every(isNeeded)
  }

  function bestPartner(file: File) {
    let most = 0
    let best: File | undefined
    for (const other of files.values()) {
      if (other === file || (file.pages & other.pages) === 0n) continue
      const apart = cost(file.pages, file.size) + cost(other.pages, other.size)
      const saved = apart - cost(file.pages | other.pages, file.size + other.size)
      if (saved > most && mayJoin(file, other)) [most, best] = [saved, other]
    }
    return best
  }

  function join(a: File, b: File) {
    files.delete(a.pages)
    files.delete(b.pages)
    const pages = a.pages | b.pages
    const parts = [a, b, files.get(pages) ?? []].flat()
    const joined = {
      pages,
      modules: parts.flatMap(({ modules }) => modules),
      imports: parts.flatMap(({ imports }) => imports),
      size: parts.reduce((sum, { size }) => sum + size, 0),
    }
    files.set(pages, joined)
    for (const id of joined.modules) fileOf.set(id, joined)
  }

  let before: number
  do {
    before = files.size
    for (const file of [...files.values()].sort((a, b) => a.size - b.size)) {
      const partner = files.get(file.pages) === file && bestPartner(file)
      if (partner) join(file, partner)
    }
  } while (files.size < before)
  return [...files.values()]
}
