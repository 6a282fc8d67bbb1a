import { expect, test } from 'vitest'
import { distanceKm, gpsToMapCoord, trackPointToMap } from './geo'

test('distances take the latitude first', () => {
  expect(distanceKm(30, 114, 30, 114)).toBe(0)
  expect(distanceKm(30, 114, 30.01, 114)).toBeCloseTo(1.112, 3)
  expect(distanceKm(30, 114, 30, 114.01)).toBeCloseTo(0.963, 3)
})

test('satellite positions are shifted to the map', () => {
  const { longitude, latitude } = gpsToMapCoord(116.404, 39.915)
  expect(longitude).toBeCloseTo(116.410244, 6)
  expect(latitude).toBeCloseTo(39.916404, 6)

  const gtm = '2024-05-01 08:00:00'
  expect(trackPointToMap({ lon: 116.404 * 600000, lat: 39.915 * 600000, gtm })).toEqual({
    longitude,
    latitude,
    gtm,
  })
})
