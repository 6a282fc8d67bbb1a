import { figuresApi } from './figures'
import { fuelApi } from './fuel'
import { machinesApi } from './machines'
import { settingsApi } from './settings'
import { staffApi } from './staff'

export * from './figures'
export * from './fuel'
export * from './machines'
export * from './settings'
export * from './staff'

export const diggerBossApi = {
  ...settingsApi,
  ...machinesApi,
  ...fuelApi,
  ...figuresApi,
  ...staffApi,
}
