/*
 * Follows whole trips of a truck through the stores against a simulated phone and server: released
 * after one scan, entered and released after two, and read by an exit camera. `atWork` signs in
 * and loads the site, `scan` opens an order and `release` completes it, each checking the calls it
 * caused before the next step begins. They share one position in the log of calls, so a helper or
 * expectation that is moved or left out changes what the later ones see.
 */
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { latestSocket, useTestSockets } from '@/api/testSocket'
import { reprintOrderTicket } from '@/print/printTicket'
import { simulate } from '../../../sim/testPlatform'
import { useAdminStore } from '@/store/admin'
import {
  deleteCameraPlateRecord,
  listCameraPlateRecords,
  type CameraPlateRecord,
} from '@/store/admin/cameraRecords'
import { useCarStore } from '@/store/car'
import { useOrderStore } from './index'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

const truck = '粤BD12345'

/** An administrator at a site, with what the scan page loads when it shows. */
async function atWork(siteId: number) {
  const platform = simulate({ role: Role.siteAdmin })
  const [user, project, order] = [useUserStore(), useProjectStore(), useOrderStore()]
  await user.GetInfo()
  // Set after `GetInfo`, so that the role holds whatever the loaded user brought along.
  user.info.selectedRole = Role.siteAdmin
  await project.getProjectList().catch(() => {})
  // The failure above is ignored, so this wait is what ensures there is a site to select.
  await vi.waitFor(() => expect(project.list).not.toEqual([]))
  project.setSelectProject(project.list.find(({ id }) => id === siteId))

  // How many calls have been checked already. Each expectation looks only at those after it.
  let seen = 0
  // Adds the storage key where there is one, so that saving the truck's memory can be told from
  // saving the site's.
  const name = ({ name, params }: { name: string; params: unknown }) =>
    [name, (params as { key?: string }).key].join(' ').trim()
  /** Waits until these calls, and no more of their kind, have followed each other since the last time. */
  async function expectCalls(...expected: string[]) {
    // Calls of other names are ignored, but a repeated or misplaced one of the expected names
    // makes the wait fail.
    const calls = () => platform.calls().slice(seen).map(name)
    await vi.waitFor(() => expect(calls().filter((call) => expected.includes(call))).toEqual(expected))
    // Skips to the end of the log, including calls nobody asked about. A call that has to be
    // checked must therefore be named before the next expectation succeeds.
    seen = platform.calls().length
  }

  const query = { projectId: siteId }
  // Started in this order because the expectation below names their calls in the same order.
  const loading = [order.AC_Site_genOrderSn(query), order.AC_Site_getPriceList(query)]
  await Promise.allSettled([...loading, project.getProjectReleasePlate({ id: siteId })])
  await expectCalls('/api/order/sn', '/api/price/getPriceListByMuck', '/api/projectConfig/getPassPlateNumber')
  await vi.waitFor(() => expect(order.orderPriceList).not.toEqual({}))
  return { ...platform, project, order, siteId, expectCalls }
}

type Gate = Awaited<ReturnType<typeof atWork>>

/** A scanned truck's order, ready for the form. */
async function scan({ order, siteId, expectCalls }: Gate, path = 'uploader/scan.png') {
  order.setOrderInfoByScan({ plateNumber: truck, pic: 'aGk=', path, angle: 75 })
  // Starts the lookups and returns at once, which is why their calls and the hopper are waited for
  // below.
  order.MU_set_memory_data()
  await expectCalls(`getData ${truck}${siteId}`, `getData LAST_SCAN_OUT_CONFIG${siteId}`)
  // The release needs the hopper size for its price and ticket, so it must have arrived first.
  await vi.waitFor(() => expect(order.orderInfo.carhopper).toBeTruthy())
  await order.AC_latestTime({ projectId: siteId, plateNumber: truck, timeout: 1000 })
  await expectCalls('queryLXDOrderOnly', '/api/order/latestTime')
}

async function release({ order, project, siteId, expectCalls, world }: Gate) {
  const { muckPlaceList, muckTypeList } = project.Selected
  order.MU_set_order_muckplace(muckPlaceList[0])
  order.MU_set_order_mucktype(muckTypeList[0])
  // Comes after place and soil type, so that the price is worked out from both.
  order.AC_calcOrderPrice()
  await order.submitOrder()
  // The order follows `submitOrder`: the phone takes the release, the choices are remembered, then
  // the ticket is printed.
  await expectCalls(
    'outOrder',
    `saveData ${truck}${siteId}`,
    `saveData LAST_SCAN_OUT_CONFIG${siteId}`,
    'Print',
    'saveCount',
    'getVersion',
  )
  // The newest order stands first. It may reach the simulated server only after the phone has
  // replied.
  await vi.waitFor(() => expect(world.orders[0].car_plate_number).toBe(truck))
  return world.orders[0]
}

/**
 * The content of the latest ticket as text; an earlier print is not looked at.
 */
const printed = ({ calls }: Gate) => JSON.stringify(calls('Print').pop()?.params)

afterEach(closeToast)

test('a truck leaves a site that scans it once, and its changed ticket is printed again', async () => {
  const gate = await atWork(101)
  await scan(gate)
  // Signed between scan and release, as a scan would replace the record and the signature with it.
  gate.order.MU_set_order_manageSign('uploader/sign.png')
  const order = await release(gate)
  expect(order).toMatchObject({
    ...{ project_id_FK: 101, muckplace: '东湖渣土场', mucktype: '黄土', is_assign: 1 },
    ...{ carhopper: 10.6, price: '150', normal: '1', in_muckplace: '', out_img_path: 'uploader/scan.png' },
  })
  expect(printed(gate)).toMatch(/粤BD12345.*\(10\.6方\).*价 {4}格：150元/)

  // Changes the order on the simulated server. With an amount of 1 the next ticket is expected to
  // call itself the second print, in its link as well as in its text.
  order.amount = 1
  const { projectConfig: siteConfig, create_user: siteCreator } = gate.project.Selected
  await reprintOrderTicket({ id: order.id, projectId: 101 }, { siteConfig, siteCreator })
  await gate.expectCalls('/api/order/print', 'downloadBase64', 'Print')
  expect(printed(gate)).toContain(`o=${order.order_sn}&t=2`)
  expect(printed(gate)).toContain('第2次打印')
})

test('a truck enters a site that scans it twice, and leaves again', async () => {
  const gate = await atWork(102)
  const { order, world, project } = gate
  const query = { plateNumber: truck, projectId: 102 }
  // The server answers -3 for this truck before it has entered and 0 afterwards.
  expect(await useCarStore().GetCarStatus(query)).toMatchObject({ status: -3 })
  await scan(gate, 'uploader/entry.png')
  order.MU_set_order_in_muckplace(project.Selected.inMuckPlaceList[0])
  // The 15.2 set here must come back from the server as `in_weight` and end up in the released
  // order.
  order.setOrderCarTons({ type: 'in', data: 15.2 })
  await order.initOrder()
  await gate.expectCalls('inOrder', 'getVersion', 'uploadPic')
  // The entry photo is uploaded without `initOrder` waiting for it, so its arrival is checked
  // separately.
  await vi.waitFor(() => expect(world.pictures.has('uploader/entry.png')).toBe(true))

  const { status, data: entry } = await useCarStore().GetCarStatus(query)
  expect([status, entry?.muckplace]).toEqual([0, '地铁14号线'])
  await scan(gate)
  // The details of the entry are put in place after the second scan, which calls `forgetEntry` and
  // starts a new record.
  localStorage.setItem('tempCreateTime', entry?.create_time ?? '')
  localStorage.setItem('tempMuckplace', entry?.muckplace ?? '')
  order.setOrderCarTons({ type: 'in', data: entry?.in_weight })
  // The same `create_time` ties the release to the entry, while the exit photo is the one from the
  // second scan.
  expect(await release(gate)).toMatchObject({
    ...{ create_time: entry?.create_time, in_muckplace: '地铁14号线' },
    ...{ in_weight: 15.2, out_img_path: 'uploader/scan.png' },
  })
})

test('a truck that the exit camera has read leaves, and so does its record', async () => {
  // Must be in place before the camera connects, so that `latestSocket` finds the connection to
  // send the plate through.
  useTestSockets()
  const gate = await atWork(103)
  const read = vi.fn<(record: CameraPlateRecord) => void>()
  useAdminStore().AC_admin_connect_carCameraOut({ callback: read })
  const result = { plate_info: { license: truck, color: '黄牌' }, full_image: 'aGk=' }
  latestSocket().receive(JSON.stringify({ reco_result: result }))
  await gate.expectCalls('uploadPic', 'saveData plateRecordkey_103')
  // Takes the record from the first call of the callback; its path and id are needed below.
  const [[{ data: record }]] = read.mock.calls
  expect(await listCameraPlateRecords({ projectId: 103 })).toHaveLength(1)

  // The order uses the camera's own picture, so the release must carry the same path.
  await scan(gate, record.path)
  expect((await release(gate)).out_img_path).toBe(record.path)
  // Releasing the truck doesn't remove the camera's record by itself here; it goes with this call.
  await deleteCameraPlateRecord({ projectId: 103, id: record.id })
  expect(await listCameraPlateRecords({ projectId: 103 })).toEqual([])
})
