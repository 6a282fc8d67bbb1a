import dayjs, { type ConfigType } from 'dayjs'
import type { FuelConsumption } from '@/api/endpoints/diggerBoss'
import type { MachineLiveRecord } from '@/api/endpoints/digMachine'
import { is, listOf, toNumber, type Id } from '@/utils/loose'

/** Two decimals at most. */
export const rounded = (amount?: Id) => Number(toNumber(amount, 0).toFixed(2))

const timeText = (time: ConfigType) => (time ? dayjs(time).format('YYYY.MM.DD HH:mm:ss') : '')

/** What is in the main tank now. */
export function levelOf(live: MachineLiveRecord) {
  const tank = listOf(live.fuel_info)
    .filter(({ tank_id }) => is(tank_id, 0))
    .pop()
  return {
    // Rounded first: in floating point 100 × 0.29 is a little less than 29.
    percent: Math.trunc(Number((100 * toNumber(tank?.fuel_percentage, 0)).toFixed(6))),
    litres: tank?.fuel_volume || 0,
    time: timeText(1000 * toNumber(tank?.fuel_update_ts, 0)),
  }
}

/** A day's litres; `seconds` is how long the engine ran. */
export function oilsOf(consumption: FuelConsumption, seconds?: Id) {
  const feeOil = rounded(consumption.consumption_from_terminal)
  const hours = rounded(toNumber(seconds, 0) / 3600)
  return {
    refuel: rounded(consumption.todayRefuelVolume),
    feeOil,
    hourFeeOil: hours && rounded(feeOil / hours),
    addOil: rounded(consumption.lastRefuelRecord?.volume),
    time: timeText(consumption.lastRefuelRecord?.create_time),
  }
}
