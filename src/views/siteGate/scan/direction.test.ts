/*
 * Runs findDirection on the simulated platform for a driver at his own truck, and checks that the
 * weight of his entry still reaches the order.
 */
import { expect, test } from 'vitest'
import { gateFamily } from '@/composables/gate/useGateFamily'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { findDirection } from './direction'

test('a driver who releases himself leaves with the weight of his entry', async () => {
  const { on } = simulate({ role: Role.driver })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.driver)
  // With 2 here, the rule for sites that scan only once doesn't apply: whoKnows answers 'phone',
  // which findDirection turns into 'exit'.
  useProjectStore().SET_SELECT_PROJECT({
    id: 102,
    title: '前海湾',
    projectConfig: { in_out: { scan_times_setting: 2 } },
  })
  on('/api/order/carInOutStatus', () => ({ status: 0, data: { in_weight: 12.5 } }))
  const order = useOrderStore()
  order.setOrderInfoByScan({ plateNumber: '粤BD12345' })
  expect(await findDirection(gateFamily('/siteCarDriver/scan'))).toBe('exit')
  // findDirection starts the lookup of the entry without awaiting it, so the weight can be checked
  // only after this.
  await order.untilAnswered()
  expect(order.orderInfo.in_weight).toBe(12.5)
})
