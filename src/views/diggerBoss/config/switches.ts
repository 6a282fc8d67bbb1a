import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'

/** The work configuration as booleans. The switches differ in how they read an absent or odd value. */
export const switchesOf = (config: DiggerBossConfig) => ({
  type: Boolean(config.type),
  phone: Boolean(config.phone),
  fill: Boolean(config.fill),
  weight: Boolean(config.weight),
  editIsApprove: config.editIsApprove !== false,
  delIsApprove: config.delIsApprove !== false,
  soilType: config.soilType !== false,
  squares: config.squares !== false,
  stagingType: config.stagingType === true,
  onSiteTransport: config.onSiteTransport === true,
  oftenLoading: config.oftenLoading === true,
})

export type SwitchName = keyof ReturnType<typeof switchesOf>

/** Saving one switch writes all of them, with the values that are shown. */
export const withAllSwitches = (change: DiggerBossConfig) => (config: DiggerBossConfig) => ({
  ...switchesOf(config),
  effectiveTime: config.effectiveTime || false,
  ...change,
})
