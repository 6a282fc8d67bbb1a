import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { parseJson } from '@/utils/json'

/** The excavator boss's rules from localStorage. Kept apart so that start-up needn't load his store. */
export const storedDiggerConfig = () => parseJson<DiggerBossConfig>(localStorage.getItem('digger_config'), {})
