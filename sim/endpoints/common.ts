/*
 * Answers the configuration and pending-approval requests with fixed data.
 */
import type { Endpoints } from './table.ts'

const waiting = { all: 4, info: 1, approval: 2, order_update: 1, truckPendingCount: 0 }

export const commonEndpoints: Endpoints = {
  // Without a map key the app shows no maps.
  '/api/app/config': () => ({}),
  '/api/approval/getPendingCountNew': (world, { roleId }) => {
    // Roles 2, 13 and 14 get a one-element list, other roles an object with the total and the
    // first site's counts under its id.
    const ofRole = [2, 13, 14].includes(Number(roleId))
      ? [waiting]
      : { all: waiting.all, [world.sites[0].id]: waiting }
    return { detail: { [Number(roleId)]: ofRole } }
  },
}
