/*
 * Starts six preparations side by side and waits for none; each failure is swallowed on its own,
 * so it doesn't stop the others. One of them settles whether the gate releases trucks by itself:
 * it writes window.AppBaseConfig.fullAutoScan, which useCapture reads for the trucks it handles,
 * and may then lead to the question about the release templates.
 */
import type { Router } from 'vue-router'
import { jsbridge } from '@/api/jsbridge'
import { prepareSmartCheck } from '@/components/plates/smartCheck'
import { askQuestion } from '@/components/sheets/question'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { useAdminStore } from '@/store/admin'
import { useAppStore } from '@/store/app'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { SMART_PLATE_SETTING } from '@/utils/local_key'
import { is, type Id } from '@/utils/loose'

interface Gate {
  family: GateFamily
  router: Router
  /**
   * Asked again after requests, since the user may have left the page meanwhile.
   */
  isHere: () => boolean
}

/** If the exit form's fields have changed since the release templates were made, offers to edit them. */
async function checkTemplates(projectId: Id, { family, router, isHere }: Gate) {
  // The order matters: a driver causes no request, and a user who left during it gets no question.
  if (family.isDriver || !(await useAdminStore().AC_quickSelectChange({ projectId })) || !isHere()) return
  const wantsTo = await askQuestion({
    title: '温馨提示',
    text: '开单字段信息变动，请重新配置自定义放行规则，否则将影响该功能的使用',
    confirmText: '立即修改',
  })
  if (wantsTo) await router.push('/siteAdmin/outConfigOption')
}

async function prepareAutomaticRelease(projectId: Id, gate: Gate) {
  const app = useAppStore()
  const key = `${SMART_PLATE_SETTING}_${projectId}`
  const isOffered = is(useProjectStore().Selected.projectConfig.in_out.automatic_release, 2)
  // Both start before the flag is set below and are awaited after it. A site that doesn't offer
  // automatic release skips the first, but the smart check is prepared all the same.
  const answers = Promise.all([isOffered && app.AC_get_DIY_ConfingOption(), prepareSmartCheck(key)])
  // Until the phone answers, the browser's copy counts.
  window.AppBaseConfig.fullAutoScan = app.releasesByItself

  // If either fails, this throws and the flag keeps the value it got above.
  await answers
  if (!isOffered || !gate.isHere()) return
  window.AppBaseConfig.fullAutoScan = app.releasesByItself
  if (!app.releasesByItself) return
  // useCapture has a plate checked when it finds 1 under this key; with '0', an automatic gate
  // checks only where confirmSwitch is on.
  jsbridge.saveData({ key, value: '0' })
  await checkTemplates(projectId, gate)
}

/** Fetches what the release forms need, so that they open at once and also without a network. */
export function prepareGate(gate: Gate) {
  const order = useOrderStore()
  const project = useProjectStore()
  const { id: projectId } = project.Selected
  const site = { projectId, ...gate.family.driverOut() }
  const preparations = [
    order.AC_Site_genOrderSn({ projectId }),
    order.AC_Site_getPriceList(site),
    project.AC_getCarTeamList(site),
    project.getProjectReleasePlate({ id: projectId }),
    prepareAutomaticRelease(projectId, gate),
    order.AC_getOutConfigOption({ projectId }),
  ]
  for (const preparation of preparations) preparation.catch(() => {})
}
