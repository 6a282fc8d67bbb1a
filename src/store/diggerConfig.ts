import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { parseJson } from '@/utils/json'
import { userValue } from '@/utils/ownValue'

/** The excavator boss's rules for this user. Kept apart so that start-up needn't load his store. */
export const keptDiggerConfig = userValue('digger_config')
export const storedDiggerConfig = () => parseJson<DiggerBossConfig>(keptDiggerConfig.get(), {})
