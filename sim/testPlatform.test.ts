/*
 * Runs the app's API modules and native bridge against the simulated phone and servers, to test
 * the simulator itself. Each test starts with `simulate`, which replaces `http.send` and installs
 * the bridge, so it must come before the first request or native call. Results are read from two
 * sides: what the app gets back, and what `world` or the call log holds afterwards.
 */
import { expect, test, vi } from 'vitest'
import { adminApi } from '@/api/endpoints/admin'
import { carApi } from '@/api/endpoints/car'
import { ask, jsbridge } from '@/api/jsbridge'
import { muckplaceApi } from '@/api/endpoints/muckplace'
import { mucktypeApi } from '@/api/endpoints/mucktype'
import { orderApi } from '@/api/endpoints/order'
import { projectApi } from '@/api/endpoints/project'
import type { ApiReply } from '@/api/request'
import { userApi } from '@/api/endpoints/user'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from './testPlatform'

test('a user signs in, natively and by the server', async () => {
  const { calls } = simulate({ role: Role.siteAdmin })
  await useUserStore().GetInfo()
  // The mobile number comes from the store, which `GetInfo` has to fill first.
  await userApi.userConfig({ mobile: useUserStore().info.mobile, roleId: `${Role.siteAdmin}` })
  expect(calls().map((call) => call.name)).toEqual(['GetApplyTokenInfo', '/api/user/getInfoByMobile'])
  expect(useUserStore().info).toMatchObject({ name: '王小敏', roles: [Role.siteAdmin] })
})

test('a test holds answers back, cuts the network and gives its own replies', async () => {
  const { hold, cut, on } = simulate()
  // The hold must be in place before the request, because `respond` looks up an override as the
  // request comes in.
  const release = hold('/api/user/getConfig')
  const waiting = userApi.getConfig({ userId: 1, type: 'muck' })
  const inTime = await Promise.race([waiting, new Promise((resolve) => setTimeout(resolve, 20, 'late'))])
  expect(inTime).toBe('late')
  release()
  expect((await waiting).status).toBe(0)

  cut('/api/user/userList')
  await expect(userApi.userList({ roleId: `${Role.siteAdmin}` })).rejects.toThrow('Network Error')

  on('getBluetoothState', () => ({ status: '1' }))
  expect(await ask(jsbridge.getBluetoothState, undefined)).toEqual({ status: '1' })
})

test('the servers answer every endpoint of a site and its orders', async () => {
  const { world } = simulate({ role: Role.siteAdmin })
  const [order] = world.orders
  // One record carries the fields of many endpoints at once, so that a single loop can call them
  // all.
  const record = {
    ...{ projectId: 101, project_id: 101, id: 101, ids: [101], orderId: order.id, config: '{}' },
    ...{ enableIdArr: [], disableIdArr: [], arr: [], placeArr: [], typeArr: [], plateNumber: '粤BD12345' },
  }
  const tables = { ...projectApi, ...adminApi, ...carApi, ...orderApi }
  const endpoints = [tables, mucktypeApi, muckplaceApi].flatMap((table) => Object.entries(table))
  const missing = []
  for (const [name, endpoint] of endpoints) {
    const reply = await (endpoint as (record: object) => Promise<ApiReply>)(record)
    // Only a 404 counts as missing; an endpoint that rejects fails the test at once.
    if (reply.status === 404) missing.push(name)
  }
  expect(missing).toEqual([])
})

test('the phone keeps a release until the network is back', async () => {
  const { world } = simulate({ role: Role.siteAdmin, network: 'off' })
  const truck = { projectId: 102, projectTitle: '前海湾地铁站基坑工程', plateNumber: '粤B68R21' }
  await ask(jsbridge.inOrder, { ...truck, index: 0, orderSn: 'IN', createTime: '2026-01-05 08:00:00' })
  await ask(jsbridge.outOrder, { ...truck, index: 1, orderSn: 'OUT', finishTime: '2026-01-05 08:40:00' })

  const held = await ask(jsbridge.carCountInfo, { projectId: 102 })
  // The release was sent without a `createTime`; the one expected here is that of the entry of the
  // same truck.
  expect(held?.data).toMatchObject([{ order_sn: 'OUT', isupload: 0, create_time: '2026-01-05 08:00:00' }])
  expect(world.orders[0].order_sn).not.toBe('OUT')

  world.phone.network = 'fine'
  jsbridge.upload()
  // `upload` is not awaited, so the test polls until the release heads the server's list, newest
  // first.
  await vi.waitFor(() => expect(world.orders[0].order_sn).toBe('OUT'))
  expect(world.entries[0]).toMatchObject({ order_sn: 'IN', is_out: 1 })
  await vi.waitFor(async () =>
    expect((await ask(jsbridge.carCountInfoFromSn, { sn: 'OUT' }))?.data.isupload).toBe(1),
  )
})
