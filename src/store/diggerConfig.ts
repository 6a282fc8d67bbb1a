import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import { parseJson } from '@/utils/json'

/** The excavator boss's rules as last stored. The start-up reads them too, without his store. */
export const storedDiggerConfig = () => parseJson<DiggerBossConfig>(localStorage.getItem('digger_config'), {})
