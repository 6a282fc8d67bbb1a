/*
 * Keeps the sticker photos that drivers upload, in one list per world. The list starts with one
 * upload per truck, dated 12 days back, and new ones are put in front. Listing filters it by
 * driver and keeps that order.
 */
import dayjs from 'dayjs'
import type { DriverPhotoRecord } from '@/api/endpoints/driver'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { newId } from '../../data/sites.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld } from '../../world.ts'

/** Newest first. */
const uploadsOf = perWorld(({ trucks }): (DriverPhotoRecord & { driverId: Id })[] =>
  trucks.map(({ plate, driver }) => ({
    id: newId(),
    driverId: driver.id,
    create_time: timeText(dayjs().subtract(12, 'day')),
    car_plate_number: plate,
    identity_card: '',
    photo: JSON.stringify(['sticker/车头车贴.jpg', 'sticker/车门车贴.jpg']),
  })),
)

serve({
  '/api/driverPhoto/add'(world, { driverId, plateNumber, identityCard, photo }) {
    // Renames the request's fields to those of a record. The photo is kept as received; the sample
    // records hold a JSON array as text.
    const stored = { car_plate_number: plateNumber, identity_card: identityCard, photo }
    uploadsOf(world).unshift({ id: newId(), driverId, create_time: timeText(), ...stored })
  },
  '/api/driverPhoto/list': (world, { driverId }) => ({
    data: uploadsOf(world).filter((upload) => sameId(upload.driverId, driverId)),
  }),
})
