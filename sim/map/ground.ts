/*
 * Draws a made-up town as map tiles, without loading any images. For each tile that Leaflet asks
 * for, Ground makes a canvas and drawTile paints land, then coloured blocks, then streets.
 * Everything is placed by whole multiples of a spacing in degrees, so neighbouring tiles agree at
 * their edges and a tile looks the same each time.
 */
import L from 'leaflet'

/** Streets run along whole multiples of their spacing, in degrees. */
const streets = [
  { spacing: 0.0025, fromZoom: 13, width: 2, kind: 'street' },
  { spacing: 0.01, fromZoom: 11, width: 3, kind: 'street' },
  { spacing: 0.05, fromZoom: 8, width: 4, kind: 'highway' },
] as const
/**
 * Equal to the spacing of the middle streets, which therefore run along the block edges.
 */
const BLOCK = 0.01

/**
 * chance gives 0 to 15 but there are five colours, so 11 of 16 values leave plain land. A colour
 * listed twice comes up twice as often.
 */
const day = {
  land: '#eeede8',
  street: '#ffffff',
  highway: '#f9e2a8',
  blocks: ['#d5e8cc', '#cde3f2', '#e6e3dc', '#e6e3dc', '#ebe4e0'],
}
const night: typeof day = {
  land: '#1d212b',
  street: '#343a49',
  highway: '#4b4636',
  blocks: ['#1f2e2a', '#1b2b3f', '#232733', '#232733', '#272833'],
}

/** A stable pseudo-random number from 0 to 15 for a block. */
const chance = (x: number, y: number) =>
  Math.imul(Math.imul(x, 7919) ^ Math.imul(y, 104729), 2654435761) >>> 28

function* multiples(step: number, from: number, to: number) {
  // Yields the integers, not degrees, and reaches past both ends so that cut blocks and street
  // edges are drawn: 113.931 to 113.942 in steps of 0.01 gives 11393, 11394 and 11395.
  for (let n = Math.floor(from / step); n <= Math.ceil(to / step); n++) yield n
}

function drawTile(pen: CanvasRenderingContext2D, tile: L.Coords, colours: typeof day) {
  const crs = L.CRS.EPSG3857
  const corner = tile.multiplyBy(256)
  const { lng: west, lat: north } = crs.pointToLatLng(corner, tile.z)
  const { lng: east, lat: south } = crs.pointToLatLng(corner.add([256, 256]), tile.z)
  const x = (lng: number) => crs.latLngToPoint(L.latLng(0, lng), tile.z).x - corner.x
  const y = (lat: number) => crs.latLngToPoint(L.latLng(lat, 0), tile.z).y - corner.y

  pen.fillStyle = colours.land
  pen.fillRect(0, 0, 256, 256)
  // At zoom 9 a tile spans about 0.7 degrees, some 70 columns of blocks.
  if (tile.z >= 10)
    for (const column of multiples(BLOCK, west, east))
      for (const row of multiples(BLOCK, south, north)) {
        const colour = colours.blocks[chance(column, row)]
        if (!colour) continue
        // Pixels grow southwards, so the top edge belongs to the next row up.
        const [left, top] = [x(column * BLOCK), y((row + 1) * BLOCK)]
        pen.fillStyle = colour
        pen.fillRect(left, top, x((column + 1) * BLOCK) - left, y(row * BLOCK) - top)
      }

  for (const { spacing, fromZoom, width, kind } of streets) {
    if (tile.z < fromZoom) continue
    // The listed width holds at zoom 14; two levels closer, 2 pixels become about 3.6.
    const wide = width * 1.35 ** (tile.z - 14)
    pen.fillStyle = colours[kind]
    for (const n of multiples(spacing, west, east)) pen.fillRect(x(n * spacing) - wide / 2, 0, wide, 256)
    for (const n of multiples(spacing, south, north)) pen.fillRect(0, y(n * spacing) - wide / 2, 256, wide)
  }
}

/** An endless town, drawn tile by tile. */
export class Ground extends L.GridLayer {
  constructor(private isDark: boolean) {
    super()
  }

  protected override createTile(tile: L.Coords) {
    // The size is set before drawing, because setting it clears a canvas. It must match the 256 in
    // drawTile.
    const canvas = Object.assign(document.createElement('canvas'), { width: 256, height: 256 })
    drawTile(canvas.getContext('2d')!, tile, this.isDark ? night : day)
    return canvas
  }
}
