/*
 * Checks the seeded rows at several times of day, above all soon after midnight, when rows from
 * the last hours could fall into yesterday.
 */
import dayjs from 'dayjs'
import { afterEach, expect, test, vi } from 'vitest'
import { validLoadings } from './data/excavators.ts'
import { pastOrders } from './data/fuel.ts'
import { createWorld } from './world.ts'

afterEach(() => vi.useRealTimers())

test.each(['00:01', '00:40', '02:30', '12:00', '23:59'])(
  'at %s the day has seen work, and none lies ahead',
  (time) => {
    vi.setSystemTime(new Date(`2026-03-01T${time}`))
    // The clock must be set before this, and stay set while the lists are read: orders and entries
    // are built at first access.
    const world = createWorld()
    const seeded = {
      releases: world.orders.filter((order) => order.project_id_FK === 101).map((order) => order.finish_time),
      entries: world.entries.map((entry) => entry.create_time),
      loadings: validLoadings(world).map((loading) => loading.create_time),
      fuel: pastOrders().map((order) => order.create_time),
    }
    for (const [kind, times] of Object.entries(seeded)) {
      expect(times.filter((one) => dayjs().isSame(one, 'day')).length, kind).toBeGreaterThanOrEqual(3)
      // A row stamped exactly now still passes.
      expect(
        times.filter((one) => dayjs().isBefore(one)),
        kind,
      ).toEqual([])
    }
  },
)
