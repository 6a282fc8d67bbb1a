/*
 * Merges the excavator endpoint groups into one object and re-exports their modules.
 */
import { camerasApi } from './cameras'
import { loadingsApi } from './loadings'
import { shiftsApi } from './shifts'
import { siteMachinesApi } from './siteMachines'
import { staffApi } from './staff'
import { telematicsApi } from './telematics'

export * from './cameras'
export * from './loadings'
export * from './shifts'
export * from './siteMachines'
export * from './staff'
export * from './telematics'
export * from './workRecord'

/**
 * Order matters only if two groups share a key: the later spread then wins.
 */
export const digMachineApi = {
  ...shiftsApi,
  ...loadingsApi,
  ...staffApi,
  ...siteMachinesApi,
  ...telematicsApi,
  ...camerasApi,
}
