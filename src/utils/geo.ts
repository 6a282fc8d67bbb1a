const { PI, abs, asin, atan2, cos, sin, sqrt } = Math

const degToRad = (degrees: number) => (degrees * PI) / 180

const EARTH_RADIUS_KM = 6371

/** Great-circle distance. Mind the order: latitude comes first. */
export function distanceKm(lat1: number, lng1: number, lat2: number, lng2: number): number {
  const [a, b] = [degToRad(lat1), degToRad(lat2)]
  const h = sin((b - a) / 2) ** 2 + cos(a) * cos(b) * sin(degToRad(lng2 - lng1) / 2) ** 2
  return 2 * EARTH_RADIUS_KM * asin(sqrt(h))
}

// The ellipsoid of the map's coordinates.
const SEMI_MAJOR_AXIS = 6378245
const ECCENTRICITY_SQUARED = 0.006693421622965943

const wave = (at: number, height: number, frequency: number) => (2 / 3) * height * sin(at * frequency * PI)

/**
 * Satellite positions (WGS-84) as the map wants them (GCJ-02): some hundred metres away, by a published
 * series around 105° east and 35° north.
 */
export function wgs84ToGcj02(longitude: number, latitude: number) {
  const x = longitude - 105
  const y = latitude - 35
  const both = 0.1 * x * y + wave(x, 20, 6) + wave(x, 20, 2)
  const eastFlat = 300 + x + 2 * y + 0.1 * x ** 2 + 0.1 * sqrt(abs(x))
  const eastWaves = wave(x, 20, 1) + wave(x, 40, 1 / 3) + wave(x, 150, 1 / 12) + wave(x, 300, 1 / 30)
  const northFlat = -100 + 2 * x + 3 * y + 0.2 * y ** 2 + 0.2 * sqrt(abs(x))
  const northWaves = wave(y, 20, 1) + wave(y, 40, 1 / 3) + wave(y, 160, 1 / 12) + wave(y, 320, 1 / 30)

  const curvature = 1 - ECCENTRICITY_SQUARED * sin(degToRad(latitude)) ** 2
  const eastRadius = (SEMI_MAJOR_AXIS / sqrt(curvature)) * cos(degToRad(latitude))
  const northRadius = (SEMI_MAJOR_AXIS * (1 - ECCENTRICITY_SQUARED)) / curvature ** 1.5
  return {
    longitude: longitude + ((both + eastFlat + eastWaves) / eastRadius) * (180 / PI),
    latitude: latitude + ((both + northFlat + northWaves) / northRadius) * (180 / PI),
  }
}

export const gpsToMapCoord = wgs84ToGcj02

/** Like `wgs84ToGcj02`, with the field names that the excavators' maps use. */
export function wgs84ToMars(lng: number, lat: number) {
  const { longitude, latitude } = wgs84ToGcj02(lng, lat)
  return { mglng: longitude, mglat: latitude }
}

/** Fences are stored in BD-09 coordinates, which are shifted against the map's GCJ-02. */
export function bd09ToGcj02(lng: number, lat: number) {
  const x = lng - 0.0065
  const y = lat - 0.006
  const z = sqrt(x ** 2 + y ** 2) - 0.00002 * sin(degToRad(y * 3000))
  const theta = atan2(y, x) - 0.000003 * cos(degToRad(x * 3000))
  return { gg_lng: z * cos(theta), gg_lat: z * sin(theta) }
}
