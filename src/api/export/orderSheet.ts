import writeFile from 'write-excel-file/browser'

export type Cell = string | number | undefined

export interface Sheet {
  widths: number[]
  /** The first row holds the headers. */
  rows: Cell[][]
}

/** A workbook of one sheet, every cell centred. */
export function writeSheet({ widths, rows }: Sheet) {
  const cells = rows.map((row) =>
    row.map((value) => ({ value, align: 'center', alignVertical: 'center' }) as const),
  )
  return writeFile(cells, { sheet: 'Sheet1', columns: widths.map((width) => ({ width })) }).toBlob()
}
