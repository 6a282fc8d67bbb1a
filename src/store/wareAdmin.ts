/*
 * Keeps the chosen yard, the link state of its two weighbridges and the last weight set for each.
 * The yard is read from localStorage once, when the store's state is created; nothing here writes
 * it back.
 */
import { defineStore } from 'pinia'
import { wareAdminApi, type MaterialProject } from '@/api/endpoints/wareAdmin'
import { parseJson } from '@/utils/json'
import { tons } from '@/utils/tons'
import { passThrough } from './passThrough'

type Direction = 'in' | 'out'

export const useWareAdminStore = defineStore('wareAdmin', {
  state: () => ({
    /** The selected yard; empty before one is chosen. */
    project: parseJson<Partial<MaterialProject>>(localStorage.getItem('selected.wareProjectInfo'), {}),
    /** Link of the yard's two weighbridges: 0 connected */
    WagonStatus: { in: 1, out: 1 } as Record<Direction, number | string>,
    orderInfo: { weightIn: '' as number | string, weightOut: '' as number | string },
  }),

  actions: {
    MU_Ware_set_WagonStatus({ type, data }: { type: Direction; data: number | string }) {
      this.WagonStatus[type] = data
    },
    /** `data` in kilograms */
    MU_Ware_set_carWeight({ type, data }: { type: Direction; data: unknown }) {
      // Kilograms become tonnes, so 30480 is kept as 30.48. The result goes to weightIn unless the
      // type is "out".
      this.orderInfo[type === 'out' ? 'weightOut' : 'weightIn'] = tons(data)
    },
    AC_Ware_getProjectListByMobile: passThrough(wareAdminApi.getProjectListByMobile, { ok: 'any' }),
  },
})
