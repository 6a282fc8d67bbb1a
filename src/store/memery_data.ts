/*
 * Remembers the settings of the last release on the phone and fills them into the next order. The
 * mode chosen for the site decides which keys are written and read, so saving and restoring must
 * use the same mode. The mode itself is kept in localStorage and in the phone's own store.
 */
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { parseJson } from '@/utils/json'
import { sameId, toNumber } from '@/utils/loose'
import { useProjectStore } from './project'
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
  // Plate 粤B12345 at site 101 gives "粤B12345101" and "LAST_SCAN_OUT_CONFIG101" in mode 1, only the
  // latter in mode 2 and no key in mode 3.
  const ofPlate = `${plateNumber}${projectId}`
  const ofSite = `LAST_SCAN_OUT_CONFIG${projectId}`
  return { 1: [ofPlate, ofSite], 2: [ofSite], 3: [] }[outConfigOptionId]
}

const forgotten = {
  carhopper: 0,
  carCompanyTitle: '',
  carCompanyId: 0,
  mucktype: '',
  mucktypeId: 0,
  muckplace: '',
  muckplaceId: 0,
}

export function SaveMomeryInfo(memory: Memory) {
  // JSON.stringify() leaves out undefined fields, so the pictures of one release never reach a
  // later order.
  const pictures = {
    extraImgPath: undefined,
    sceneImg: undefined,
    scan_plant_pic: undefined,
    image: undefined,
  }
  const value = JSON.stringify({ ...memory.orderInfo, ...pictures })
  for (const key of keysOf(memory)) jsbridge.saveData({ key, value })
}

/** Rejects when something should be remembered but nothing is. */
export async function GetMomeryInfo(memory: Memory) {
  const { orderInfo } = memory
  const restore = (settings: Partial<typeof forgotten>) => {
    const {
      carhopper = 0,
      carCompanyTitle,
      carCompanyId,
      mucktype,
      mucktypeId,
      muckplace,
      muckplaceId,
    } = settings
    // Follows from the place: id 12 gives 1, while 0 or a missing id gives 0.
    const isAssign = toNumber(muckplaceId, 0) ? 1 : 0
    Object.assign(orderInfo, { carhopper, carCompanyTitle, carCompanyId, mucktype, mucktypeId })
    Object.assign(orderInfo, { muckplace, muckplaceId, isAssign })
  }

  const keys = keysOf(memory)
  // The plate's own release goes before the site's, and the first key that answers ends the
  // search.
  for (const key of keys) {
    const reply = await ask(jsbridge.getData, { key })
    if (!succeeded(reply)) continue
    const settings = parseJson<Partial<typeof forgotten> | null>(reply?.data?.value, null)
    if (typeof settings === 'object' && settings) restore(settings)
    return
  }
  // Clears the settings, so the order keeps none from before. In mode 3 that is the normal result
  // and the promise resolves.
  restore(forgotten)
  if (keys.length) return Promise.reject()
}

const modeKey = (siteId: number | string) => `outConfigOptionType_${siteId}`
const isMode = (mode: number): mode is MemoryMode => mode in outConfigOption

type Mode = Pick<Memory, 'outConfigOptionId'>

/** The store's actions for the mode of a site, which both stores keep. */
export const modeActions = {
  async AC_setOutConfigOption(this: Mode, { projectId, id }: { projectId: number | string; id: MemoryMode }) {
    const key = modeKey(projectId)
    const value = JSON.stringify(id)
    // Takes effect before the phone answers. If the phone's store fails, the caller gets the reply
    // as an error, but the new mode stays.
    this.outConfigOptionId = id
    localStorage.setItem(key, value)
    const reply = await ask(jsbridge.saveData, { key, value })
    if (!succeeded(reply)) throw reply
  },
  async AC_getOutConfigOption(this: Mode, { projectId }: { projectId: number | string }) {
    const take = (text: string | null) => {
      const mode = toNumber(text, 0)
      // Reading the phone takes time, so a mode is dropped if another site has been selected
      // meanwhile. Unreadable text becomes 0, which is no mode.
      if (isMode(mode) && sameId(useProjectStore().Selected.id, projectId)) this.outConfigOptionId = mode
    }
    const key = modeKey(projectId)
    // Starts from the default, so that a site without a setting doesn't inherit the previous
    // site's mode. The phone's copy is read last and wins over localStorage.
    this.outConfigOptionId = 1
    take(localStorage.getItem(key))
    take(await readNativeText(key))
  },
}
