/*
 * Checks that a record whose answer got lost isn't made twice when the user tries again. Each
 * entry of creations says who signs in, how the form is filled in and sent, and how success shows.
 * sendInVain plays an entry up to the network error and leaves the answers for its path cut off.
 * The loop at the end then sends again on the same page and, for entries with startAgain, in a
 * further test after going back. As a repeated request would lose its answer too, success has to
 * come from finding the first record.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { correctLoading, fillInRefuelling, openLoadingOrders, openWorkbench } from './digMachine/steps'
import * as gate from './gate/steps'
import { oldStation, openAt } from './oil/atStation'
import { goToWork, scan, weight } from './place/steps'
import { askServer, button, buttonWith, choose, listItem, loseAnswer, toast } from './steps'
import { expect, test, type Surroundings } from './support'

const DIGGER = '/diggerapi/digger/'

async function takePhoto(page: Page) {
  await button(page, '添加现场照片').click()
  // The button for viewing appears once there is a photo, so waiting for it keeps the form from
  // being sent without one.
  await expect(button(page, '查看现场照片')).toBeVisible()
}

/** An administrator on duty, whose phone raises the barrier. */
async function openGate(page: Page) {
  await goToWork(page, '坪山渣土场')
  await button(page, '配置').click()
  // The click toggles the switch, so this works only from its off state, and a second run would
  // turn it off again.
  await page.getByRole('switch', { name: '放行后道闸抬杆' }).click()
  await button(page, '返回').click()
}

/**
 * The code is fixed, so the pass after the way back scans the very same ticket as the first. The
 * weight is filled in only when scan has seen its call counted.
 */
async function scanSoilTicket(page: Page, sim: Surroundings) {
  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  await weight(page).fill('28')
}

async function scanSiteTicket(page: Page, sim: Surroundings) {
  const released = await page.request.post('/sim/control/released', { data: {} })
  const tickets: { site?: string; qrCode: string }[] = await released.json()
  // Tickets without a site are skipped by the optional call. One whose site begins with 滨江 must
  // have been released, or reading qrCode of undefined ends the test here.
  await scan(page, sim, '扫描小票', tickets.find(({ site }) => site?.startsWith('滨江'))!.qrCode)
  await choose(page, '东侧回填区')
}

/** At site 102. */
async function letBossAgree(page: Page, rules: object) {
  // Takes work out of the present config so that the rules can be laid over it. With {
  // auditAbnormal: 1 }, that key is set or replaced, while the other keys of work and of the
  // config go back as they came.
  const { work, ...config } = await askServer(page, '/api/projectConfig/get', { projectId: 102 })
  const changed = JSON.stringify({ ...config, work: { ...work, ...rules } })
  await askServer(page, '/api/projectConfig/set', { projectId: 102, config: changed })
}

/**
 * Stops short of the last tap, 确认, which the entries leave to send so that it can be repeated on
 * its own.
 */
async function beginDeletion(page: Page, path: string) {
  await page.goto(`/#${path}`)
  await button(page, '删除').first().click()
  await page.getByPlaceholder('请输入删除原因').fill('重复放行')
}

/**
 * The tests call open, send and done in this order, with a repeated send before done. path serves
 * both as the end of the intercepted address and as the name under which calls are counted. list
 * is compared with the end of the request's whole address, so a request with a query after it
 * wouldn't match.
 */
interface Creation {
  what: string
  role: Role
  path: string
  /** Where the records are listed. */
  list: string
  /** Fills in the form. */
  open: (page: Page, sim: Surroundings) => Promise<unknown>
  /**
   * Runs again on the page that the failed try left behind, so it has to work from there without
   * open.
   */
  send: (page: Page) => Promise<unknown>
  /** Fills in the form anew, after the way back. */
  startAgain?: (page: Page, sim: Surroundings) => Promise<unknown>
  /** What the user sees in the end. */
  done: (page: Page, sim: Surroundings) => Promise<unknown>
}

/**
 * what becomes part of the test titles and must differ between entries, because Playwright refuses
 * two tests with the same title in a file.
 */
const creations: Creation[] = [
  {
    what: 'a batch of soil tickets',
    role: Role.placeBoss,
    path: '/api/ticket/create',
    list: '/api/ticket/batchList',
    async open(page) {
      await page.goto('/#/placeBoss/home')
      await page.getByText('坪山渣土场').click()
      await buttonWith(page, '土票管理').click()
      await buttonWith(page, '生成土票').click()
      const typed = { 泥头: '宝安新港', 购票人: '林海', 联系方式: '13900000002' }
      const amounts = { 车斗大小: '18', 土票数量: '200', 票面金额: '15' }
      // Each key is the label of a field and each value its text, so 车斗大小 gets 18 and 土票数量 gets
      // 200.
      for (const [label, text] of Object.entries({ ...typed, ...amounts }))
        await page.getByLabel(label).fill(text)
      await buttonWith(page, '好土').click()
    },
    send: (page) => button(page, '确定生成').click(),
    done: (page) => expect(page.getByText('批次合计：5')).toBeVisible(),
  },
  {
    what: "an excavator driver's overtime",
    role: Role.diggerDriver,
    path: `${DIGGER}applyWorkOvertime`,
    list: `${DIGGER}getWorkApplyList`,
    async open(page) {
      await page.goto('/#/digMachine/home')
      await openWorkbench(page)
      await page.goto('/#/digMachine/digMachineWork?type=3')
      await takePhoto(page)
      for (const field of ['开始时间', '结束时间']) {
        await page.getByLabel(field).click()
        await button(page, '确认').click()
        // Both fields are confirmed with a button of the same name. Without this wait, the second
        // round could meet the first picker while it is still closing.
        await expect(page.getByRole('dialog', { name: '选择时间' })).toBeHidden()
      }
      await page.getByLabel('加班原因').fill('赶工期')
    },
    send: (page) => button(page, '下班打卡').click(),
    done: (page) => expect(toast(page)).toHaveText('加班申请成功'),
  },
  {
    what: "a truck driver's extra trip",
    role: Role.driver,
    path: '/api/driver/overLoading',
    list: '/api/driver/loadingList',
    async open(page) {
      await page.goto('/?driver#/driver/home')
      await page.getByRole('heading', { name: '粤BD12345' }).click()
      await page.getByRole('link', { name: '补录' }).click()
      await choose(page, '滨江新城')
      await choose(page, '盐田码头')
      await takePhoto(page)
    },
    send: (page) => button(page, '提交审批').click(),
    done: (page) => expect(page).toHaveURL(/projectView/),
  },
  {
    what: 'a claim for fuel',
    role: Role.diggerDriver,
    path: `${DIGGER}addDeclare`,
    list: `${DIGGER}getDeclareList`,
    async open(page, sim) {
      await page.goto('/#/digMachine/refuelingDeclaration')
      await fillInRefuelling(page, sim, '88')
    },
    send: (page) => button(page, '提交').click(),
    // The 88 typed in open comes back as 88L, and only the first article is searched for it.
    done: (page) => expect(page.getByRole('article').first()).toContainText('88L'),
  },
  {
    what: 'the change of a loading order',
    role: Role.diggerDriver,
    path: `${DIGGER}updateOrderLoading`,
    list: `${DIGGER}getLoadingInfo`,
    async open(page) {
      await openLoadingOrders(page)
      await button(page, '修改').first().click()
      await correctLoading(page)
    },
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(toast(page)).toHaveText('修改成功'),
  },
  {
    what: 'the deletion of a loading order',
    role: Role.diggerDriver,
    path: `${DIGGER}delDiggerLoading`,
    list: `${DIGGER}getLoadingInfo`,
    async open(page) {
      await openLoadingOrders(page)
      await page.getByRole('tab', { name: '装车单删除' }).click()
      await button(page, '删除').first().click()
      await page.getByPlaceholder('请输入删除原因').fill('重复')
    },
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(toast(page)).toHaveText('删除成功'),
  },
  {
    what: "the approval of an excavator driver's shift",
    role: Role.diggerBoss,
    path: `${DIGGER}auditWork`,
    list: `${DIGGER}getWorkInfo`,
    async open(page) {
      await page.goto('/#/common/mymsg?type=true')
      await button(page, '点击查看详情').first().click()
    },
    send: (page) => button(page, '同意并打印').click(),
    // The outcome is read from the simulated surroundings instead of the page: the approval has to
    // lead to exactly one print, even though its own answer never came.
    done: (_page, sim) => expect.poll(() => sim.calls('Print')).toHaveLength(1),
  },
  {
    what: 'an order for trucks',
    role: Role.siteBoss,
    path: '/truckapi/project/ordersave',
    list: '/truckapi/project/orderlist',
    async open(page, sim) {
      // Set before the page is loaded, so that the app finds it from its start.
      await sim.set({ isOnlineCar: true })
      await page.goto('/')
      await page.getByText('滨江新城一期土石方工程').first().click()
      await page.getByText('用车订单').click()
      await buttonWith(page, '发布用车订单').click()
      await page.getByRole('textbox', { name: '标题' }).fill('东区外运')
      await page.getByRole('textbox', { name: '结束日期' }).click()
      // Several buttons can bear this name, and last takes the one that comes last in the
      // document.
      await buttonWith(page, '确认').last().click()
      await page.getByRole('textbox', { name: '运输方量' }).fill('8000')
    },
    async send(page) {
      await button(page, '立即发布').click()
      // The locator is evaluated anew at each click. The dialog needs at least two boxes: with a
      // single one, first and last would be the same, and the second click would undo the first.
      const boxes = page.getByRole('dialog').locator('.van-checkbox__icon')
      await boxes.first().click()
      await boxes.last().click()
      await buttonWith(page, '确认').last().click()
    },
    // Counts only the articles on show, so a hidden copy doesn't matter, but a second visible
    // order with the title typed in open fails the test.
    done: (page) => expect(page.locator('article:visible', { hasText: '东区外运' })).toHaveCount(1),
  },
  {
    what: 'a building site',
    role: Role.siteBoss,
    path: '/api/project/createBuildingProject',
    list: '/api/project/list',
    async open(page) {
      await page.goto('/')
      await page.getByText('添加工地').click()
      await page.getByPlaceholder('点击选择项目地址').click()
      await page.getByPlaceholder('请输入项目名称').fill('前海二期土石方工程')
      await page.getByPlaceholder('请选择土方单位').click()
      await page.getByText('顺通土石方工程有限公司').click()
    },
    send: (page) => button(page, '确认').click(),
    async done(page, sim) {
      await expect(page).toHaveURL(/siteBoss\/home$/)
      // Reaching the home page isn't enough: the new site's settings must also have been sent, and
      // just once, although the answer to the creation was lost.
      await expect.poll(() => sim.calls('/api/projectConfig/set')).toHaveLength(1)
    },
  },
  {
    what: 'a dumping site',
    role: Role.placeBoss,
    path: '/api/place/add',
    list: '/api/place/list',
    async open(page) {
      await page.goto('/')
      await buttonWith(page, '新建项目').click()
      await page.getByPlaceholder('请输入项目名称').fill('宝安石岩受纳场')
      await page.getByPlaceholder('点击选择项目地址').click()
      await page.getByPlaceholder('请输入详细地址').fill('石岩街道9号')
      await page.getByPlaceholder('请选择公司').click()
      await page.getByText('宏达土石方工程有限公司').click()
    },
    send: (page) => button(page, '确认').click(),
    // The name typed in open identifies the record, so a duplicate would raise the count to 2.
    done: (page) => expect(listItem(page, '宝安石岩受纳场')).toHaveCount(1),
  },
  {
    what: 'a yard',
    role: Role.wareBoss,
    path: '/api/project/add',
    list: '/api/project/list',
    async open(page) {
      await page.goto('/')
      await page.getByText('添加项目').click()
      await page.getByPlaceholder('请输入项目名称').fill('光明砂石料场')
      await page.getByPlaceholder('点击选择项目地址').click()
      await page.getByPlaceholder('请输入详细地址').fill('光侨路9号')
    },
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(listItem(page, '光明砂石料场')).toHaveCount(1),
  },
  {
    what: 'a clock-on',
    role: Role.diggerDriver,
    path: `${DIGGER}upAttendance`,
    list: `${DIGGER}getUserAttendanceStatus`,
    async open(page) {
      await page.goto('/#/digMachine/home')
      await openWorkbench(page)
      // This goes to the server without the page's knowledge, so the reload below is needed before
      // the page can offer to clock on.
      await askServer(page, `${DIGGER}downAttendance`, { userId: 10, autoOff: 5 })
      await page.reload()
      // The pattern is tied to the end of the name, so it doesn't match 上班打卡, the button that send
      // taps later.
      await page.getByRole('button', { name: /上班$/ }).click()
      for (const choice of ['白班', '装车', '土方开挖']) await button(page, choice).click()
      await page.getByLabel('上班码表时间').fill('100.5')
      await takePhoto(page)
    },
    send: (page) => button(page, '上班打卡').click(),
    async done(page, sim) {
      await expect(toast(page)).toHaveText('保存工作阶段成功')
      // The toast alone doesn't show that the photo survived the failed try, so the data sent is
      // searched for the name of a .png file too.
      expect(JSON.stringify(await sim.sent(`${DIGGER}setAttendanceBefore`))).toMatch(/841.*\.png/)
    },
  },
  {
    what: "a truck's sticker",
    role: Role.driver,
    path: '/api/driverPhoto/add',
    list: '/api/driverPhoto/list',
    async open(page, sim) {
      await page.goto('/#/driver/home')
      await page.getByText('上传车贴').click()
      await button(page, '请添加车牌号').click()
      await button(page, '扫描车牌').click()
      // toMatchObject also compares the length of an array, so this waits for exactly one scan,
      // answered with status 0, before the dialog is confirmed.
      await expect.poll(() => sim.calls('ScanPlate')).toMatchObject([{ reply: { status: '0' } }])
      // Limited to the dialog because the page has a 确认 of its own, which is left for send.
      await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
      await button(page, '添加车贴照').click()
      await expect(button(page, '查看车贴照')).toBeVisible()
    },
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(page).toHaveURL(/driver\/home/),
  },
  {
    what: 'an application to join a site',
    role: Role.siteAdmin,
    path: '/api/approval/apply',
    list: '/api/approval/listByUserNew',
    async open(page) {
      await page.goto('/#/common/joinProject')
      await page.getByPlaceholder('请输入手机号').fill('13800000001')
      await page.getByText('前海湾地铁站基坑工程').click()
    },
    send: (page) => button(page, '发送申请').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功!'),
  },
  {
    what: 'an application to join a fleet',
    role: Role.driver,
    path: '/api/approval/apply',
    list: '/api/approval/listByUserNew',
    async open(page) {
      await page.goto('/#/driver/home')
      await page.getByText('添加车队').click()
      await page.getByLabel('老板手机').fill('13800000024')
      // The number has to be resolved to its owner before the application is sent; going on at
      // once could tap the button too early.
      await expect(page.getByText('冯军（13800000024）')).toBeVisible()
    },
    send: (page) => button(page, '发送申请').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功!'),
  },
  {
    what: 'an application to join a fuel station',
    role: Role.oilAdmin,
    path: '/api/approval/apply',
    list: '/api/approval/listByUserNew',
    async open(page) {
      await page.goto('/')
      await buttonWith(page, '加入新油站').click()
      await page.getByPlaceholder('请输入手机号').fill('13800000005')
      await page.getByRole('checkbox', { name: '龙岗中心油站' }).click()
    },
    send: (page) => button(page, '发送申请').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功!'),
  },
  {
    what: 'the application after an invitation',
    role: Role.driver,
    path: '/api/approval/apply',
    list: '/api/approval/listByUserNew',
    // There is no form to fill in: the query carries the role applied for, the inviter's number
    // and the site, while the user is signed in as a driver.
    open: (page) =>
      page.goto(`/#/common/share?title=&roleId=${Role.siteAdmin}&mobile=13800000001&projectId=102`),
    send: (page) => button(page, '确 认').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功!'),
  },
  {
    what: 'a request to change a dumping site',
    role: Role.placeAdmin,
    path: '/api/muckplace/managerModifyMuckplaceProject',
    list: '/api/approval/getInfoListByUser',
    async open(page) {
      await goToWork(page, '坪山渣土场')
      await page.goto('/#/place/createProject?modify=2')
      await page.getByPlaceholder('请输入详细地址').fill('碧岭街道2号门')
    },
    send: (page) => button(page, '申请修改').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功'),
  },
  {
    what: 'a request to change a fuel station',
    role: Role.oilAdmin,
    path: '/oilapi/OilProject/managerModifyOilProject',
    list: '/api/approval/getInfoListByUser',
    async open(page) {
      await openAt(page, oldStation, '/oilBoss/createOil?modify=2')
      await page.getByPlaceholder('请输入油站名称').fill('南坪第一加油站')
    },
    send: (page) => button(page, '申请修改').click(),
    done: (page) => expect(toast(page)).toHaveText('申请成功'),
  },
  {
    what: 'a request to change an order',
    role: Role.siteAdmin,
    path: '/api/order/applyUpdateOrder',
    list: '/api/order/applyUpdateOrderList',
    async open(page, sim) {
      await gate.goToWork(page, sim, 102)
      await page.goto('/#/siteAdmin/siteConfig')
      await page.getByText('工单修改').click()
      await page.getByRole('button', { name: /累计/ }).first().click()
      await button(page, '修改工单').first().click()
      await page.getByPlaceholder('请输入（最多50个字）').fill('改走北环')
      await page.getByPlaceholder('请输入修改原因(必填)').fill('漏填备注')
    },
    send: (page) => button(page, '提交审核').click(),
    done: (page) => expect(toast(page)).toHaveText('已提交修改申请!'),
  },
  {
    what: 'the deletion of an order',
    role: Role.siteAdmin,
    path: '/api/order/deleteOrder',
    list: '/api/car/carCountList',
    // The address of the deletion page names no site, so goToWork has to choose 102 first; then
    // keeps that order.
    open: (page, sim) =>
      gate.goToWork(page, sim, 102).then(() => beginDeletion(page, '/siteAdmin/orderDelet')),
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(toast(page)).toHaveText('删除成功'),
  },
  {
    what: 'the deletion of an entry',
    role: Role.siteAdmin,
    path: '/api/inOrder/dealOrder',
    list: '/api/inOrder/getInCarDetailsList',
    open: (page, sim) =>
      gate.goToWork(page, sim, 102).then(() => beginDeletion(page, '/common/orderInManage')),
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(toast(page)).toHaveText('删除成功'),
  },
  {
    what: 'a request to delete an order',
    role: Role.siteAdmin,
    path: '/api/order/applyUpdateOrder',
    list: '/api/order/applyUpdateOrderList',
    async open(page, sim) {
      // With this rule set, the same page and the same tap as in the plain deletion above lead to
      // applyUpdateOrder instead of deleteOrder, and the toast speaks of an application. It is set
      // before the work page opens.
      await letBossAgree(page, { applyForDeletion: 1 })
      await gate.goToWork(page, sim, 102)
      await beginDeletion(page, '/siteAdmin/orderDelet')
    },
    send: (page) => button(page, '确认').click(),
    done: (page) => expect(toast(page)).toHaveText('删除申请成功'),
  },
  {
    what: 'a request to clear the abnormal mark of an order',
    role: Role.siteAdmin,
    path: '/api/order/orderToNormal',
    list: '/api/order/applyUpdateOrderList',
    async open(page, sim) {
      await letBossAgree(page, { auditAbnormal: 1 })
      await gate.goToWork(page, sim, 102)
      // Plants an order marked abnormal, whose orderSn is the sn in the address opened next. The
      // Swedish locale writes the time as year-month-day and hours:minutes:seconds, and evaluating
      // it in the page uses the browser's clock and time zone.
      await askServer(page, '/native/order', {
        ...{ index: 1, orderSn: 'ODD1', projectId: 102, plateNumber: '粤B00001', workType: 0 },
        ...{ finishTime: await page.evaluate(() => new Date().toLocaleString('sv')) },
        ...{ manageOutId: 4, normal: '2', abnormalRemark: ['可能上错工地'] },
      })
      await page.goto('/#/common/orderDetails?sn=ODD1&type=ab')
    },
    async send(page) {
      await buttonWith(page, '取消异常').click()
      await buttonWith(page, '确定').click()
    },
    done: (page) => expect(toast(page)).toHaveText('工单将提交审核'),
  },
  {
    what: "a truck's soil ticket",
    role: Role.placeAdmin,
    path: '/api/placeorder/createOrder',
    list: '/api/ticket/getOne',
    // The barrier's switch is set only on the first pass. startAgain leaves openGate out, as a
    // second click would turn the switch off and no barrier would open.
    open: (page, sim) => openGate(page).then(() => scanSoilTicket(page, sim)),
    startAgain: scanSoilTicket,
    send: (page) => button(page, '确认').click(),
    // One call is wanted: none would mean that the app missed the record already made, two that
    // the barrier was raised twice.
    done: (_page, sim) => expect.poll(() => sim.calls('openRoadgate')).toHaveLength(1),
  },
  {
    what: "a truck's ticket from its building site",
    role: Role.placeAdmin,
    path: '/api/muckplace/muckplaceUnLoading',
    list: '/api/car/carCountList',
    open: (page, sim) => openGate(page).then(() => scanSiteTicket(page, sim)),
    startAgain: scanSiteTicket,
    send: (page) => button(page, '确认卸土').click(),
    done: (_page, sim) => expect.poll(() => sim.calls('openRoadgate')).toHaveLength(1),
  },
]

/** The record is made, but its answer gets lost. */
async function sendInVain(page: Page, sim: Surroundings, { role, path, open, send }: Creation) {
  await sim.signIn(role)
  // In place before the form is opened, so that not even the first request can bring back an
  // answer. It is never removed, and so covers the later tries as well.
  await page.route(`**${path}`, loseAnswer)
  await open(page, sim)
  await send(page)
  // Waits until the failure has reached the user. Otherwise the next try could begin while the
  // first is still under way.
  await expect(toast(page)).toHaveText(/网络/)
}

for (const creation of creations) {
  const { what, path, list, send, startAgain, done } = creation
  // Only the two ticket entries at the end of the list have startAgain, and they get this test
  // besides the one below.
  if (startAgain)
    test(`after a lost answer, another scan makes no second one: ${what}`, async ({ page, sim }) => {
      await sendInVain(page, sim, creation)
      // Leaves the filled-in form, so what the app needs to recognise the ticket can't come from
      // that form alone.
      await button(page, '返回').click()
      await startAgain(page, sim)
      await send(page)
      await done(page, sim)
      // The one call is that of sendInVain; the second pass must add none, even though it taps the
      // same button.
      await expect.poll(() => sim.calls(path)).toHaveLength(1)
    })

  test(`after a lost answer, another tap makes no second one: ${what}`, async ({ page, sim }) => {
    await sendInVain(page, sim, creation)

    let hasLooked = false
    // Listens only from here on, so a look at the list while the form was being opened doesn't
    // count. Once true, the flag stays true whatever is requested next.
    page.on('request', (request) => (hasLooked ||= request.url().endsWith(list)))
    // Some buttons ignore taps for a moment after each try.
    await expect(async () => {
      // Stops tapping once the app has looked, since the page may have moved on and the button be
      // gone. If the first tap is ignored, the poll gives up after 1000 ms and the block runs
      // again with a second tap.
      if (!hasLooked) await send(page)
      await expect.poll(() => hasLooked, { timeout: 1000 }).toBe(true)
    }).toPass()
    await done(page, sim)
    // Checked after done, when the app has already reported success: however many taps it took,
    // path was called only by the first try.
    await expect.poll(() => sim.calls(path)).toHaveLength(1)
  })
}
