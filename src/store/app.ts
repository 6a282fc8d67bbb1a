import { defineStore } from 'pinia'
import { showToast } from 'vant'
import { ask, jsbridge, succeeded, type Printer } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { is, type Id } from '@/utils/loose'
import { useProjectStore } from './project'

/** A plate camera's link as the native app reports it. */
export interface CameraLink {
  /** 1 entry camera, 2 exit camera */
  type: Id
  /** 1 linked, 0 not */
  connect: Id
  projectId: Id
}

const switchKey = () => `isDIYConfingOption_${useProjectStore().Selected.id}`

export const useAppStore = defineStore('app', {
  state: () => ({
    BluetoothInfo: { state: 0, name: '' } as Printer,
    oilPrintNum: localStorage.getItem('oilPrintNum') ?? '2',
    /** Linked cameras by site, then by camera type. */
    cameraConnect: {} as Record<Id, Record<Id, CameraLink>>,
    /** "1" while this phone releases trucks by itself at the selected site. */
    isDIYConfingOption: '0',
  }),

  getters: {
    /** The site offers automatic release, and this phone has it on. */
    releasesByItself: ({ isDIYConfingOption }): boolean =>
      is(useProjectStore().Selected.projectConfig.in_out.automatic_release, 2) && is(isDIYConfingOption, 1),
  },

  actions: {
    MU_get_BluetoothInfo(printer: Printer) {
      this.BluetoothInfo = printer
    },
    MU_get_oilPrintNum(copies: Id) {
      this.oilPrintNum = String(copies)
      localStorage.setItem('oilPrintNum', this.oilPrintNum)
    },
    MU_set_cameraConnect({ key, val, projectId, res }: { key: Id; val: Id; projectId: Id; res: CameraLink }) {
      const site = { ...this.cameraConnect[projectId] }
      if (is(val, 1)) site[key] = res
      else if (is(val, 0)) delete site[key]
      else return
      this.cameraConnect = { ...this.cameraConnect, [projectId]: site }
    },

    async AC_get_DIY_ConfingOption() {
      const key = switchKey()
      const before = localStorage.getItem(key)
      this.isDIYConfingOption = before ?? '0'
      const stored = await readNativeText(key)
      // Ignore the phone's answer if another site was selected, or the switch was set, in the meantime.
      if (stored && key === switchKey() && localStorage.getItem(key) === before) {
        this.isDIYConfingOption = stored
        localStorage.setItem(key, stored)
      }
      return this.isDIYConfingOption
    },
    async AC_set_DIY_ConfingOption(value: '0' | '1') {
      const key = switchKey()
      this.isDIYConfingOption = value
      localStorage.setItem(key, value)
      const reply = await ask(jsbridge.saveData, { key, value })
      if (!reply || succeeded(reply)) return
      showToast('保存时间失败')
      return 0
    },
  },
})
