import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

/** Adds `getMaxOrder` to the requests of an excavator driver. */
export const withMaxOrder =
  <Query extends { roleId?: Id }, Reply>(endpoint: (query: Query) => Reply) =>
  (query: Query) =>
    endpoint(isRole(query.roleId, Role.diggerDriver) ? { ...query, getMaxOrder: 1 } : query)
