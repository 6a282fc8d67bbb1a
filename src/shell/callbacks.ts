import type { Router } from 'vue-router'
import { jsbridge, type Printer } from '@/api/jsbridge'
import { useAppStore, type CameraLink } from '@/store/app'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'
import { goOnAfterLogin } from './guards'
import { takeOverHiddenScan } from './hiddenScan'
import { picToText, voiceToText } from './plateFound'
import { printFromPhone } from './printFromPhone'
import { getWeight } from './scales'
import { appActivity } from './tiltSensor'

/** The native app passes a record, or its JSON text. */
const record = <T>(argument: T | string | undefined) =>
  (typeof argument === 'string' ? parseJson<T | undefined>(argument, undefined) : argument) ?? undefined

interface MessageNotice {
  name?: string
  projectId?: number | string
  roleId?: number | string
}

/** What a push notice of each type does with its data. */
const noticeHandlers: Record<string, (data: Printer) => void> = {
  print: (printer) => useAppStore().MU_get_BluetoothInfo(printer),
}

/** A new function that the native app may call is one entry here. */
const callbacks = (router: Router) => ({
  webPrint: printFromPhone,
  deviceStatus(argument: CameraLink | string) {
    const res = record(argument)
    if (res && ['1', '2'].includes(String(res.type)))
      useAppStore().MU_set_cameraConnect({ key: res.type, val: res.connect, projectId: res.projectId, res })
  },
  getWeight: (argument: Parameters<typeof getWeight>[0] | string) => getWeight(record(argument)),
  clearLocal: () => localStorage.clear(),
  notifications(argument: { type: string; data: Printer } | string) {
    const notice = record(argument)
    if (notice?.data) noticeHandlers[notice.type]?.(notice.data)
  },
  /** Opens the messages. The random part makes every notice a new navigation. */
  notify(argument: MessageNotice | string) {
    const notice = record(argument)
    if (!notice || notice.name === 'account') return
    const query: Record<string, number> = { i: Math.random() }
    for (const key of ['projectId', 'roleId'] as const) {
      const id = parseInt(String(notice[key]))
      if (id >= 0) query[key] = id
    }
    void router.push({ path: '/common/mymsg', query })
  },
  picToText: (argument: Parameters<typeof picToText>[0] | string) => picToText(record(argument)),
  handleClearVoice: () => jsbridge.speak({ speakContent: 'stopSpeak' }),
  voiceToText,
  appActivity,
  loginSuccess() {
    useUserStore()
      .GetInfo({ silent: true })
      .then(
        () => goOnAfterLogin(router),
        () => {},
      )
  },
  logoutSuccess: () => useUserStore().CLEAR_INFO(),

  // The native app asks for an answer, or calls them for other pages.
  webStarted: () => '1',
  refreshUploadOrderList: () => 1,
  AppRefreshPage() {},
  BecomeActive() {},
  EnterBackground() {},
  dudoruz_camera() {},
})

export type WindowCallbacks = ReturnType<typeof callbacks>

export function installCallbacks(router: Router) {
  Object.assign(window, callbacks(router))
  window.addEventListener('pageshow', () => void takeOverHiddenScan())
}
