import type { Router } from 'vue-router'
import { jsbridge, type Printer } from '@/api/jsbridge'
import { useAppStore, type CameraLink } from '@/store/app'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'
import type { Id } from '@/utils/loose'
import { withRoleWork, type RoleWork } from './withRoleWork'
import { wake } from './newDay'
import { printFromPhone } from './printFromPhone'

/** The native app passes a record, or its JSON text. */
const record = <T>(argument: T | string | undefined) =>
  (typeof argument === 'string' ? parseJson<T | undefined>(argument, undefined) : argument) ?? undefined

type Argument<Name extends keyof RoleWork> = Parameters<RoleWork[Name]>[0]

interface MessageNotice {
  name?: string
  projectId?: Id
  roleId?: Id
}

/** What a push notice of each type does with its data. */
const noticeHandlers: Record<string, (data: Printer) => void> = {
  print: (printer) => useAppStore().MU_get_BluetoothInfo(printer),
}

/** The functions that the native app may call. Those that need a role's store go through `withRoleWork`. */
const callbacks = (router: Router) => ({
  webPrint: printFromPhone,
  deviceStatus(argument: CameraLink | string) {
    const res = record(argument)
    if (res && ['1', '2'].includes(String(res.type)))
      useAppStore().MU_set_cameraConnect({ key: res.type, val: res.connect, projectId: res.projectId, res })
  },
  getWeight: (reading: Argument<'getWeight'> | string) =>
    withRoleWork((work) => work.getWeight(record(reading))),
  clearLocal: () => localStorage.clear(),
  notifications(argument: { type: string; data: Printer } | string) {
    const notice = record(argument)
    if (notice?.data) noticeHandlers[notice.type]?.(notice.data)
  },
  /** Opens the messages page. The random part makes every notice a new navigation. */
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
  picToText: (result: Argument<'picToText'> | string) =>
    withRoleWork((work) => work.picToText(record(result))),
  handleClearVoice: () => jsbridge.speak({ speakContent: 'stopSpeak' }),
  voiceToText: (result: Argument<'voiceToText'>) => withRoleWork((work) => work.voiceToText(result)),
  appActivity: (angle: unknown) => withRoleWork((work) => work.appActivity(angle)),
  loginSuccess: () =>
    void useUserStore()
      .GetInfo({ silent: true })
      .catch(() => {}),
  logoutSuccess: () => useUserStore().CLEAR_INFO(),

  BecomeActive: () => void wake(router.currentRoute.value.path),

  // Stubs: the native app calls these and expects them to exist, but this page has nothing to do.
  webStarted: () => '1',
  refreshUploadOrderList: () => 1,
  AppRefreshPage() {},
  EnterBackground() {},
  dudoruz_camera() {},
})

export function installCallbacks(router: Router) {
  Object.assign(window, callbacks(router))
  window.addEventListener('pageshow', () => {
    const { href } = window.location
    // Only if the user is still on the same page: a form opened since then holds another truck.
    withRoleWork((work) => href === window.location.href && work.takeOverHiddenScan())
  })
}
