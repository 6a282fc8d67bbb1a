/*
 * Lists visits to the car-hailing pages, nearly all of them about one order.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * Shared, so that the pages open on the same order; carHailingOrderCount receives it under the
 * name `id`.
 */
const taskSn = 'YC261225003'

export default {
  '*': { role: Role.siteBoss, phone: { isOnlineCar: true } },
  carHailingPlateChange: { query: { taskSn } },
  createCarOrder: [
    {},
    { query: { type: 2, taskSn } },
    { role: Role.carBoss, query: { type: 1, taskSn, isReceive: 1, projectId: 101 } },
  ],
  carHailingInside: { query: { taskSn } },
  carHailingStatistics: [{ query: { taskSn } }, { role: Role.carBoss }],
  carHailingOrderCount: { query: { name: '黄志强', id: taskSn, userid: 2 } },
} satisfies Visits
