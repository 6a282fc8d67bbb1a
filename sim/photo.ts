/**
 * Draws pictures as SVG text in place of real photos, and writes further texts onto them later. A
 * drawing travels as a Base64 data URL, so stamping decodes it, adds the texts and encodes it
 * again. Titles, captions and stamped words pass through the escaping here, which turns `<` into
 * `&#60;`, since they would otherwise be read as markup.
 */
const escape = (text: string) => text.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const line = (text: string, y: number, attributes: string) =>
  `<text x="240" y="${y}" text-anchor="middle" ${attributes}>${escape(text)}</text>`

/** The back of a loaded truck at the gate. On its plate stands the title. */
export const drawPhoto = (title: string, caption = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="360" font-family="sans-serif">
  <rect width="480" height="360" fill="#c8d3dc"/>
  <path d="M0 220l90-50 80 30 110-60 120 50 80-30v200H0z" fill="#a9b3a2"/>
  <rect y="270" width="480" height="90" fill="#84755f"/>
  <path d="M96 92q70-52 144-38t144 38z" fill="#7a5c3c"/>
  <path d="M88 90h304v164H88z" fill="#d9922b"/>
  <path d="M88 90h304v12H88zM88 160h304v6H88zM130 90h6v164h-6zM344 90h6v164h-6z" fill="#b67416"/>
  <path d="M112 254h54v52h-54zM314 254h54v52h-54z" fill="#2c2c2c"/>
  <rect x="150" y="190" width="180" height="48" rx="5" fill="#f6c945" stroke="#222" stroke-width="2"/>
  ${line(title, 224, 'font-size="28" font-weight="bold"')}
  ${line(caption, 346, 'font-size="20" fill="#fff"')}
</svg>`

/**
 * `btoa` takes only characters up to code 255 and would throw on a Chinese title, so the text
 * becomes UTF-8 bytes first, each written as one character.
 */
const encode = (svg: string) =>
  `data:image/svg+xml;base64,${btoa(String.fromCharCode(...new TextEncoder().encode(svg)))}`

const decode = (base64: string) =>
  new TextDecoder().decode(Uint8Array.from(atob(base64), (sign) => sign.charCodeAt(0)))

/** Like `drawPhoto`, as the data URL that the page gets. */
export const photo = (title: string, caption?: string) => encode(drawPhoto(title, caption))

interface Stamp {
  text?: string
  x?: number | string
  y?: number | string
  fontSize?: number | string
  fontColor?: string
}

/** Writes texts onto a drawn photo; other pictures stay as they are. */
export function stamp(picture: string, stamps: Stamp[]) {
  // Base64 has no comma, so the split gives the media type and the content.
  const [type, text] = picture.split(',')
  if (!type.includes('svg')) return picture
  const lines = stamps.map(({ text: words = '', x = 0, y = 0, fontSize = 16, fontColor = '#fff' }) => {
    const place = `x="${x}" y="${y}" font-size="${fontSize}" fill="${fontColor}"`
    // With the hanging baseline, `y` is the top of the text instead of its foot.
    return `<text ${place} dominant-baseline="hanging">${escape(words)}</text>`
  })
  // The lines go in front of the closing tag, above everything drawn so far, so earlier stamps
  // remain below them.
  return encode(decode(text).replace('</svg>', `${lines.join('')}</svg>`))
}
