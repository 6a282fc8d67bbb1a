/** An element of a marker. Texts become text nodes, so that no title or plate is ever taken for markup. */
export function element(className: string, ...children: (Node | string)[]) {
  const made = document.createElement('div')
  made.className = className
  made.append(...children)
  return made
}

/** Turns SVG shapes into a data URL. */
export const svgImage = (width: number, height: number, shapes: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${shapes}</svg>`,
  )}`
