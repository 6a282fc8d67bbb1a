/*
 * Pins the distance formula and both coordinate shifts to known numbers.
 */
import { expect, test } from 'vitest'
import { bd09ToGcj02, distanceKm, gpsToMapCoord } from './geo'

// The same 0.01° is 1.112 km northwards but 0.963 km eastwards, as cos 30° shortens it; swapped
// arguments would fail here.
test('distances take the latitude first', () => {
  expect(distanceKm(30, 114, 30, 114)).toBe(0)
  expect(distanceKm(30, 114, 30.01, 114)).toBeCloseTo(1.112, 3)
  expect(distanceKm(30, 114, 30, 114.01)).toBeCloseTo(0.963, 3)
})

test('satellite positions are shifted to the map', () => {
  const { longitude, latitude } = gpsToMapCoord(116.404, 39.915)
  expect(longitude).toBeCloseTo(116.410244, 6)
  expect(latitude).toBeCloseTo(39.916404, 6)
})

test('fences are shifted back to the map', () => {
  const { gg_lng, gg_lat } = bd09ToGcj02(116.404, 39.915)
  expect(gg_lng).toBeCloseTo(116.397627, 6)
  expect(gg_lat).toBeCloseTo(39.908657, 6)
})
