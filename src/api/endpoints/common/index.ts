/*
 * Merges the endpoint groups into one object and re-exports their types, so callers need a single
 * import.
 */
import { accountApi } from './account'
import { approvalsApi } from './approvals'
import { companiesApi } from './companies'
import { fleetsApi } from './fleets'
import { siteOrdersApi } from './siteOrders'
import { staffApi } from './staff'
import { tracksApi } from './tracks'

export * from './account'
export * from './approvals'
export * from './companies'
export * from './fleets'
export * from './records'
export * from './siteOrders'
export * from './staff'
export * from './tracks'

/**
 * A key repeated in a later spread silently replaces the earlier one, so keep endpoint names
 * unique.
 */
export const commonApi = {
  ...accountApi,
  ...staffApi,
  ...approvalsApi,
  ...companiesApi,
  ...siteOrdersApi,
  ...fleetsApi,
  ...tracksApi,
}
