import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { parseJson } from '@/utils/json'
import { is, sameId, type Id } from '@/utils/loose'
import { useProjectStore } from '@/store/project'
import { applyRemembered } from './choices'
import type { ReleaseOrder } from './releaseOrder'

/** What a new order takes over from the last release, chosen for each site. */
export const outConfigOption = {
  1: {
    id: 1,
    title: '新车牌记住上一车',
    tips: '新车牌记住上一车渣土场、土类型、车队等配置，历史车牌记住历史放行配置',
  },
  2: { id: 2, title: '全部车牌记住上一车', tips: '全部车牌记住上一车渣土场、土类型、车队等配置' },
  3: { id: 3, title: '全部车牌重新配置', tips: '全部车牌重新配置渣土场、土类型、车队等' },
}

export type MemoryMode = keyof typeof outConfigOption

/** A release, and how much of it later ones take over. */
export interface Memory {
  orderInfo: ReleaseOrder
  outConfigOptionId: MemoryMode
}

/** Where the phone keeps the last release: of the plate, then of the site. */
function keysOf({ orderInfo: { plateNumber, projectId }, outConfigOptionId }: Memory) {
  const ofPlate = `${plateNumber}${projectId}`
  const ofSite = `LAST_SCAN_OUT_CONFIG${projectId}`
  return { 1: [ofPlate, ofSite], 2: [ofSite], 3: [] }[outConfigOptionId]
}

export function SaveMomeryInfo(memory: Memory) {
  const pictures = {
    extraImgPath: undefined,
    sceneImg: undefined,
    scan_plant_pic: undefined,
    image: undefined,
  }
  const value = JSON.stringify({ ...memory.orderInfo, ...pictures })
  for (const key of keysOf(memory)) jsbridge.saveData({ key, value })
}

/** Fills the open choices of a new order from the last release. Rejects if that is expected but missing. */
export async function GetMomeryInfo(memory: Memory) {
  const { orderInfo } = memory
  const settings = useProjectStore().Selected.projectConfig.in_out
  const keys = keysOf(memory)
  for (const key of keys) {
    const reply = await ask(jsbridge.getData, { key })
    // No answer for the plate: don't fall back to the site's last release, which may be wrong for this truck.
    if (isUnanswered(reply)) break
    if (!succeeded(reply)) continue
    const earlier = parseJson<Partial<ReleaseOrder> | null>(reply?.data?.value, null)
    if (typeof earlier === 'object' && earlier) applyRemembered(orderInfo, earlier, settings)
    return
  }
  if (keys.length) return Promise.reject()
}

const modeKey = (siteId: Id) => `outConfigOptionType_${siteId}`
const modeIn = (text?: string | null) => ([1, 2, 3] as const).find((mode) => is(text, mode))

type Mode = Pick<Memory, 'outConfigOptionId'>

/** The actions for a site's memory mode, which is stored both in the browser and on the phone. */
export const modeActions = {
  async AC_setOutConfigOption(this: Mode, { projectId, id }: { projectId: Id; id: MemoryMode }) {
    const key = modeKey(projectId)
    const value = JSON.stringify(id)
    this.outConfigOptionId = id
    localStorage.setItem(key, value)
    const reply = await ask(jsbridge.saveData, { key, value })
    if (!succeeded(reply)) throw reply
  },
  /** Rejects when the phone holds no mode; the browser's then stays. */
  async AC_getOutConfigOption(this: Mode, { projectId }: { projectId: number | string }) {
    const key = modeKey(projectId)
    const before = localStorage.getItem(key)
    this.outConfigOptionId = modeIn(before) ?? 1
    const mode = modeIn(await readNativeText(key))
    if (!mode) return Promise.reject()
    // The user may have chosen another mode or site meanwhile.
    if (localStorage.getItem(key) !== before || !sameId(useProjectStore().Selected.id, projectId)) return
    this.outConfigOptionId = mode
    localStorage.setItem(key, String(mode))
  },
}
