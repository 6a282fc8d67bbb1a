/*
 * Runs the common store against a simulated platform whose replies the tests set with on, and
 * looks at the state that the store's longer actions leave behind: badges, exports and truck
 * searches. Replies are held back or answered in reverse to show that an older call can't
 * overwrite a newer one, and fake timers drive the search from second to second. The upload and
 * spreadsheet modules are mocked, so their results can be read as plain calls and text.
 */
import { closeToast } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { adminApi } from '@/api/endpoints/admin'
import { currentRoute } from '@/utils/currentRoute'
import { simulate } from '../../../sim/testPlatform'
import { useCommonStore } from './index'
import { useOilStore } from '@/store/oil'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

const put = vi.hoisted(() => vi.fn())
vi.mock('ali-oss', () => ({
  default: class {
    multipartUpload = put
  },
}))

vi.mock('write-excel-file/browser', () => ({
  default: (rows: { value: unknown }[][]) => ({
    // Joins the second cell of each row, heading included, so that a test can compare the sheet as
    // one short text.
    toBlob: async () => new Blob([rows.map(([, sn]) => sn.value).join()]),
  }),
}))

let platform: ReturnType<typeof simulate>

beforeEach(() => {
  platform = simulate({ role: Role.siteAdmin })
})

// Otherwise the next test could read this one's toast, or run on the fake timers of
// searchPositions.
afterEach(() => {
  closeToast()
  vi.useRealTimers()
})

async function toast() {
  await nextTick()
  return document.querySelector('.van-toast')?.textContent
}

const badges = ({ $state: state }: ReturnType<typeof useCommonStore>) => [
  state.pendingCount,
  state.todobusinessCount,
  state.approvalCount,
  state.orderPendingCount,
  state.truckPendingCount,
]

/**
 * approval is a string here, as counts must come out as numbers.
 */
const ofPlace = { all: 2, info: 1, approval: '1', order_update: 4, truckPendingCount: 5 }

// Site 7 and fuel station 8 are the selected places, so counts under 8 show for an oil boss but
// not for a site admin. A car boss gets a list and sees only its first entry's total, 2; a ware
// boss sees the sum over places, 2 + 2 + 0 = 4. A role without an entry sees zeros.
test.each([
  [Role.siteAdmin, { all: 3, 7: ofPlace }, [3, 1, 1, 4, 5]],
  [Role.siteAdmin, { all: 3, 8: ofPlace }, [3, 0, 0, 0, 0]],
  [Role.oilBoss, { all: 3, 8: ofPlace }, [3, 1, 1, 4, 5]],
  [Role.carBoss, [ofPlace], [2, 0, 0, 0, 0]],
  [Role.diggerBoss, [], [0, 0, 0, 0, 0]],
  [Role.wareBoss, { 7: ofPlace, 8: ofPlace, 9: {} }, [4, 0, 0, 0, 0]],
  [Role.siteBoss, undefined, [0, 0, 0, 0, 0]],
])('role %i sees its badges for %j', async (role, ofRole, shown) => {
  platform.on('/api/approval/getPendingCountNew', () => ({
    status: 0,
    data: { detail: ofRole ? { [role]: ofRole } : [] },
  }))
  useProjectStore().Selected.id = 7
  useOilStore().selectedOil.id = 8
  useUserStore().info.selectedRole = role
  const common = useCommonStore()
  await common.Ac_getPendingCount({ userId: 5 })
  expect(badges(common)).toEqual(shown)
})

test('a late answer leaves the badges of a newer one', async () => {
  const answers: ((all: number) => void)[] = []
  platform.on('/api/approval/getPendingCountNew', async () => {
    const all = await new Promise<number>((answer) => answers.push(answer))
    return { status: 0, data: { detail: { 1: { all } } } }
  })
  useUserStore().info.selectedRole = Role.siteBoss
  const common = useCommonStore()
  const before = common.Ac_getPendingCount({ userId: 5 })
  const now = common.Ac_getPendingCount({ userId: 5 })
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  // The newer call is answered first; the 9 that follows for the older one must be dropped.
  answers[1](2)
  await now
  answers[0](9)
  await before
  expect(common.pendingCount).toBe(2)
})

const october = { startDate: '2026-10-01', endDate: '2026-10-31', projectId: 7, roleId: Role.siteBoss }
const exportQuery = { ...october, page: 1, pageSize: 300, sort: 1, workType: '24' }

/** A site with two pages of orders, and a server that notes the finished files. */
function serveExports() {
  const [a, b, c] = ['A', 'B', 'C'].map((order_sn, id) => ({ id: id + 1, order_sn }))
  // A truck that leaves meanwhile moves B to the second page too.
  const pages = [
    [a, b],
    [b, c],
  ]
  const noted: unknown[] = []
  platform.on('/api/count/projectOrderCountList', (query) => {
    const { page } = query as { page: number }
    return { status: 0, data: { data: pages[page - 1], last_page: pages.length } }
  })
  platform.on('/api/uploader/accessToken', () => ({ status: 0, data: { Credentials: {} } }))
  platform.on('/api/order/uploadExcel', (file) => ({ status: 0, data: noted.push(file) }))
  return noted
}

test('an export holds the orders of every page, and is over once its file is noted', async () => {
  const noted = serveExports()
  useProjectStore().Selected.title = '前海一期'
  useUserStore().info.id = 4
  const common = useCommonStore()

  // Not awaited yet: exportingData is set before the action's first await, so the title can be
  // read at once.
  const reading = common.AC_getAllPagesData(exportQuery)
  const title = common.exportingData?.title
  expect(title).toMatch(/^工地数据导出\w{4}-\d{8}$/)
  await reading
  // The action resolves when the orders are read; the file is still being saved at this point.
  expect(common.exportFinsh).toBe(false)
  await vi.waitFor(() => expect(common).toMatchObject({ exportingData: null, exportFinsh: true }))

  const [path, sheet] = put.mock.lastCall!
  expect(path).toMatch(/\/2026\.10\.01~2026\.10\.31前海一期数据记录\w{8}\.xlsx$/)
  expect(await sheet.text()).toBe('工单编号,A,B,C')
  expect(noted).toEqual([expect.objectContaining({ ...october, userId: 4, title, file: path })])
})

// The first refusal ends the reading, the second comes after the action has resolved, hence the
// waiting.
test.each(['/api/count/projectOrderCountList', '/api/order/uploadExcel'])(
  'an export that %s refuses is over, and says so',
  async (path) => {
    serveExports()
    platform.on(path, () => ({ status: -1, data: null }))
    const common = useCommonStore()
    await common.AC_getAllPagesData(exportQuery)
    await vi.waitFor(() => expect(common).toMatchObject({ exportingData: null, exportFinsh: true }))
    expect(await toast()).toBe('下载失败，请重试')
  },
)

test('the order table does not cut an export off', async () => {
  const noted = serveExports()
  const release = platform.hold('/api/count/projectOrderCountList')
  const reading = useCommonStore().AC_getAllPagesData(exportQuery)
  // Lets orderExport load first, so that the export's request is out before the table asks the
  // same endpoint.
  await vi.dynamicImportSettled()
  const table = adminApi.projectOrderCountList(exportQuery)
  release()
  await Promise.all([reading, table])
  await vi.waitFor(() => expect(noted).toHaveLength(1))
})

test('an export that a newer one cuts off leaves the newer one in the list', async () => {
  serveExports()
  // Keeps the newer export in its upload, so that it is still in progress when the state is
  // checked.
  const release = platform.hold('/api/uploader/accessToken')
  const common = useCommonStore()
  const older = common.AC_getAllPagesData(exportQuery)
  const newer = common.AC_getAllPagesData(exportQuery)
  const title = common.exportingData?.title
  // Both use the cancel key 'export', so the newer request cancels the older, whose ending must
  // leave the other title alone.
  await expect(older).rejects.toBeTruthy()
  await newer
  expect(common).toMatchObject({ exportingData: { title }, exportFinsh: false })
  release()
})

/** The fleet map's side of a search, and a server that knows where each truck is. */
function searchPositions(replies: Record<string, object>) {
  vi.useFakeTimers()
  currentRoute.name = 'carTrack'
  const asked: string[] = []
  platform.on('/api/car/getCarHistoryNew', (query) => {
    const { vclN } = query as { vclN: string }
    asked.push(vclN)
    return replies[vclN]
  })
  const map = { apiDone: false, pageDestroy: false, getCarTrackData: vi.fn() }
  const period = { qryBtm: '2026-10-01 08:00:00', qryEtm: '2026-10-01 08:10:00' }
  // Not awaited, since the tests move the clock themselves; without count one plate is asked for
  // per second.
  const search = (arr: string[]) =>
    void useCommonStore().AC_getCarCoordList({ arr, ...period, _vm: map, renderFun: 'getCarTrackData' })
  return { asked, map, search }
}

const point = (lon: number) => ({ lon, lat: 13526000, gtm: '20261001/080000' })

test('trucks are looked for one after the other, and the rest once the map is shown again', async () => {
  const { asked, map, search } = searchPositions({
    粤B1: { status: 0, data: { result: [point(1), point(2)] }, trail_switch: 0 },
    粤B2: { status: -1, errmsg: '设备离线' },
    粤B3: { status: 0, data: { result: null } },
  })
  const common = useCommonStore()
  search(['粤B1', '粤B2', '粤B3', '粤B4', '粤B5'])
  // Requests go out at 0, 1000 and 2000 ms: only the first has by 900, and three have by 2900.
  await vi.advanceTimersByTimeAsync(900)
  expect(asked).toEqual(['粤B1'])
  await vi.advanceTimersByTimeAsync(2000)
  expect(asked).toEqual(['粤B1', '粤B2', '粤B3'])
  expect(common).toMatchObject({ carCoordList: { 粤B1: point(2) }, carCoordErrMsg: { 粤B2: '设备离线' } })
  // toMatchObject would let extra plates pass, so the keys are checked too: no position, no entry.
  expect(Object.keys(common.carCoordList)).toEqual(['粤B1'])
  expect(common.trail_switch).toBe(0)
  expect(map.getCarTrackData).toHaveBeenCalledTimes(1)

  // The pause at 3000 ms ends with the map away, so 粤B4 waits until the route returns.
  currentRoute.name = 'orderList'
  await vi.advanceTimersByTimeAsync(9000)
  expect(asked).toHaveLength(3)
  currentRoute.name = 'carTrack'
  await vi.advanceTimersByTimeAsync(0)
  expect(asked).toEqual(['粤B1', '粤B2', '粤B3', '粤B4'])
  // The flag is looked at after the current second, so the search ends then and 粤B5 is never asked
  // for.
  map.pageDestroy = true
  expect(map.apiDone).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect(map.apiDone).toBe(true)
  expect(asked).toHaveLength(4)
})

test('a map never shows the trucks of an earlier search', async () => {
  const { map, search } = searchPositions({})
  let answerLate = () => {}
  platform.on('/api/car/getCarHistoryNew', async () => {
    await new Promise<void>((answer) => (answerLate = answer))
    return { status: 0, data: { result: [point(1)] } }
  })
  search(['粤B1'])
  await vi.advanceTimersByTimeAsync(1000)
  // An empty search asks for nothing and ends at once, but makes the first one's pending answer
  // outdated.
  search([])
  expect(map.apiDone).toBe(true)
  answerLate()
  await vi.advanceTimersByTimeAsync(0)
  expect(useCommonStore().carCoordList).toEqual({})
})

// A truck without points stays in the result with undefined, which toEqual treats like a missing
// member.
test.each([
  [{ 粤B1: { result: [point(1), point(2)] } }, { 粤B1: point(2) }],
  [{ 粤B1: { result: null } }, {}],
  [[], {}],
])('the last positions in %j', async (data, positions) => {
  platform.on('/api/car/getCarHistoryList', () => ({ status: 0, data }))
  expect(await useCommonStore().AC_getCarHistoryList({})).toEqual(positions)
})

type Common = ReturnType<typeof useCommonStore>
const staff = (common: Common) => common.AC_getuserList({ projectId: 7, roleId: `${Role.siteAdmin}` })
const rename = (common: Common) => common.AC_modifyMoreInf({ userId: 4, name: '王敏' })

// The user list accepts -3 although it is not 0; account changes succeed with response_code 200,
// even as text, or with status 0.
test.each([
  ['/api/user/userList', staff, { status: -3 }, true],
  ['/api/user/userList', staff, { status: -1 }, false],
  ['/terravo/api/user/modifyMoreInf', rename, { response_code: '200' }, true],
  ['/terravo/api/user/modifyMoreInf', rename, { status: 0 }, true],
  ['/terravo/api/user/modifyMoreInf', rename, { response_code: 500, msg: '名称已存在' }, false],
])('%s succeeds or not with its own codes', async (path, ask, reply, succeeds) => {
  platform.on(path, () => reply)
  const asking = ask(useCommonStore())
  if (succeeds) await expect(asking).resolves.toMatchObject(reply)
  else await expect(asking).rejects.toMatchObject(reply)
})
