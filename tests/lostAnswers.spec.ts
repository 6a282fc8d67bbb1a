/*
 * Creates many kinds of records over a bad connection and checks that none is sent twice by
 * accident. A table describes, for each kind, who fills in which form, how it is sent and where
 * the record shows up. The loop at the end makes two tests of each entry. In one the server gets
 * the request but its answer is lost, so the next tap must bring up a question. In the other the
 * request never gets out, so later taps must send it without asking.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { fillInRefuelling, openWorkbench } from './digMachine/steps'
import * as gate from './gate/steps'
import { cardStation, oldStation, openAt } from './oil/atStation'
import { goToWork } from './place/steps'
import { askServer, button, buttonWith, choose, loseAnswer, toast } from './steps'
import { expect, test, type Surroundings } from './support'

const DIGGER = '/diggerapi/digger/'

/**
 * Returns once the button has changed its name, so that no form is sent before its photo is there.
 */
async function takePhoto(page: Page) {
  await button(page, '添加现场照片').click()
  await expect(button(page, '查看现场照片')).toBeVisible()
}

/** At site 102. */
async function letBossAgree(page: Page, rules: object) {
  // The current settings are read first, because the whole config is sent back as one string. `{
  // applyForDeletion: 1 }` replaces that one rule inside `work`, and the others keep their values.
  const { work, ...config } = await askServer(page, '/api/projectConfig/get', { projectId: 102 })
  const changed = JSON.stringify({ ...config, work: { ...work, ...rules } })
  await askServer(page, '/api/projectConfig/set', { projectId: 102, config: changed })
}

async function beginDeletion(page: Page) {
  await button(page, '删除').first().click()
  await page.getByPlaceholder('请输入删除原因').fill('重复放行')
}

async function fillInFuel(page: Page, plate: string) {
  // The text contains the plate, so the form of the truck before can't pass for this one. While it
  // shows, a retry doesn't scan again.
  const form = page.getByText(`车牌识别：${plate}`)
  // The scan button ignores taps for a moment after each one.
  await expect(async () => {
    if (await form.isHidden()) await buttonWith(page, '扫描车牌').click({ timeout: 1000 })
    await expect(form).toBeVisible({ timeout: 1000 })
  }).toPass()
  await page.getByLabel('加油数量').fill('83')
  await buttonWith(page, '添加站内照片').click()
  await expect(buttonWith(page, '查看站内照片')).toBeVisible()
}

/**
 * The remark typed here is the text by which the entries for deliveries later find the new record.
 */
async function fillInBooking(page: Page) {
  await page.getByPlaceholder('请输入本次入库').fill('50')
  await page.getByPlaceholder('入库备注').fill('夜间配送')
}

/**
 * Takes the text first and the page later, so that the result fits the `here` and `elsewhere`
 * steps of the table.
 */
const sees = (text: string) => (page: Page) => expect(page.getByText(text).first()).toBeVisible()

const goesBackTo = (text: string) => async (page: Page) => {
  await button(page, '返回').click()
  await sees(text)(page)
}

/**
 * One row of the table. `path` serves twice: as the end of the route pattern that disturbs the
 * request, and as the key under which the simulated servers list the calls they got. So it must
 * match the request's address exactly.
 */
interface Creation {
  what: string
  role: Role
  path: string
  /** Fills in the form. */
  open: (page: Page, sim: Surroundings) => Promise<unknown>
  /**
   * Must work again on the same form, because `sendUntil` repeats it until its condition holds.
   */
  send: (page: Page) => Promise<unknown>
  /** Where he sees the record without leaving the page. */
  here?: (page: Page) => Promise<unknown>
  /** Where else he finds it. Some records only his boss can see. */
  elsewhere?: (page: Page) => Promise<unknown>
  /** Then fills in the form for the next truck or order. */
  next?: (page: Page) => Promise<unknown>
}

const creations: Creation[] = [
  {
    what: "a fuel station's delivery",
    role: Role.oilBoss,
    path: '/oilapi/oilorder/setStock',
    open: (page) => openAt(page, cardStation, '/oilBoss/oilStock').then(() => fillInBooking(page)),
    send: (page) => button(page, '确定').click(),
    here: sees('夜间配送'),
  },
  {
    what: "an older fuel station's delivery",
    role: Role.oilBoss,
    path: '/oilapi/OilStock/changeStock',
    open: (page) => openAt(page, oldStation, '/oilBoss/oldOilStock').then(() => fillInBooking(page)),
    send: (page) => button(page, '确定').click(),
    here: sees('夜间配送'),
  },
  {
    what: "a truck's fuel",
    role: Role.oilAdmin,
    path: '/oilapi/Oilorder/create',
    async open(page, sim) {
      // One plate for `open` and one for `next`, which scans a second truck after the first.
      await sim.set({ plates: ['粤B12345', '粤B67890'] })
      await page.goto('/')
      await page.getByText('南坪加油站').click()
      await fillInFuel(page, '粤B12345')
    },
    send: (page) => buttonWith(page, '确认打印并放行').click(),
    elsewhere: goesBackTo('油量:83L'),
    next: (page) => fillInFuel(page, '粤B67890'),
  },
  {
    what: "a yard's delivery",
    role: Role.wareBoss,
    path: '/api/material/setStock',
    async open(page) {
      await page.goto('/')
      for (const link of ['石岩砂石料场', '库存管理']) await page.getByText(link).click()
      await page.getByText('添加库存类型').waitFor()
      await page.getByText('碎石').click()
      await fillInBooking(page)
    },
    send: (page) => button(page, '确定').click(),
    here: sees('夜间配送'),
  },
  {
    what: 'a batch of soil tickets',
    role: Role.placeBoss,
    path: '/api/ticket/create',
    async open(page) {
      await page.goto('/#/placeBoss/home')
      await page.getByText('坪山渣土场').click()
      await buttonWith(page, '土票管理').click()
      await buttonWith(page, '生成土票').click()
      const typed = { 泥头: '宝安新港', 购票人: '林海', 联系方式: '13900000002' }
      const amounts = { 车斗大小: '18', 土票数量: '200', 票面金额: '15' }
      for (const [label, text] of Object.entries({ ...typed, ...amounts }))
        await page.getByLabel(label).fill(text)
      await buttonWith(page, '好土').click()
    },
    send: (page) => button(page, '确定生成').click(),
    elsewhere: goesBackTo('宝安新港'),
  },
  {
    what: "an excavator driver's overtime",
    role: Role.diggerDriver,
    path: `${DIGGER}applyWorkOvertime`,
    async open(page) {
      await page.goto('/#/digMachine/home')
      await openWorkbench(page)
      await page.goto('/#/digMachine/digMachineWork?type=3')
      await takePhoto(page)
      // Both fields open a dialog of the same name. It has to be gone before the next field is
      // tapped, or the second confirmation could hit the dialog that is still closing.
      for (const field of ['开始时间', '结束时间']) {
        await page.getByLabel(field).click()
        await button(page, '确认').click()
        await expect(page.getByRole('dialog', { name: '选择时间' })).toBeHidden()
      }
      await page.getByLabel('加班原因').fill('赶工期')
    },
    send: (page) => button(page, '下班打卡').click(),
    async elsewhere(page) {
      await page.goto('/#/common/mymsg')
      await page.getByRole('tab', { name: '工作审批' }).click()
      await sees('加班')(page)
    },
  },
  {
    what: "a truck driver's extra trip",
    role: Role.driver,
    path: '/api/driver/overLoading',
    async open(page) {
      await page.goto('/?driver#/driver/home')
      await page.getByRole('heading', { name: '粤BD12345' }).click()
      await page.getByRole('link', { name: '补录' }).click()
      await choose(page, '前海湾基坑')
      await choose(page, '盐田码头')
      await takePhoto(page)
    },
    send: (page) => button(page, '提交审批').click(),
    async elsewhere(page) {
      await button(page, '返回').click()
      await page.getByRole('tab', { name: '补录流水' }).click()
      await sees('前海湾基坑')(page)
    },
  },
  {
    what: 'a claim for fuel',
    role: Role.diggerDriver,
    path: `${DIGGER}addDeclare`,
    async open(page, sim) {
      await page.goto('/#/digMachine/refuelingDeclaration')
      await fillInRefuelling(page, sim, '88')
    },
    send: (page) => button(page, '提交').click(),
    // Looks at the list on the other tab and then returns to the form, where the next tap on the
    // send button has to find it.
    async here(page) {
      await page.getByRole('tab', { name: '查看数据' }).click()
      await sees('88L')(page)
      await page.getByRole('tab', { name: '发起提交' }).click()
    },
  },
  {
    what: 'an order for trucks',
    role: Role.siteBoss,
    path: '/truckapi/project/ordersave',
    async open(page, sim) {
      await sim.set({ isOnlineCar: true })
      await page.goto('/')
      await page.getByText('滨江新城一期土石方工程').first().click()
      await page.getByText('用车订单').click()
      await buttonWith(page, '发布用车订单').click()
      await page.getByRole('textbox', { name: '标题' }).fill('东区外运')
      await page.getByRole('textbox', { name: '结束日期' }).click()
      await buttonWith(page, '确认').last().click()
      await page.getByRole('textbox', { name: '运输方量' }).fill('8000')
    },
    // One try is the whole way through the dialog, with its first and last boxes ticked, since the
    // request goes out after the final confirmation.
    async send(page) {
      await button(page, '立即发布').click()
      const boxes = page.getByRole('dialog').locator('.van-checkbox__icon')
      await boxes.first().click()
      await boxes.last().click()
      await buttonWith(page, '确认').last().click()
    },
    elsewhere: goesBackTo('东区外运'),
  },
  {
    what: 'a building site',
    role: Role.siteBoss,
    path: '/api/project/createBuildingProject',
    async open(page) {
      await page.goto('/')
      await page.getByText('添加工地').click()
      await page.getByPlaceholder('点击选择项目地址').click()
      await page.getByPlaceholder('请输入项目名称').fill('前海二期土石方工程')
      await page.getByPlaceholder('请选择土方单位').click()
      await page.getByText('顺通土石方工程有限公司').click()
    },
    send: (page) => button(page, '确认').click(),
    elsewhere: goesBackTo('前海二期土石方工程'),
  },
  {
    what: 'a dumping site',
    role: Role.placeBoss,
    path: '/api/place/add',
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
    elsewhere: goesBackTo('宝安石岩受纳场'),
  },
  {
    what: 'a yard',
    role: Role.wareBoss,
    path: '/api/project/add',
    async open(page) {
      await page.goto('/')
      await page.getByText('添加项目').click()
      await page.getByPlaceholder('请输入项目名称').fill('光明砂石料场')
      await page.getByPlaceholder('点击选择项目地址').click()
      await page.getByPlaceholder('请输入详细地址').fill('光侨路9号')
    },
    send: (page) => button(page, '确认').click(),
    elsewhere: goesBackTo('光明砂石料场'),
  },
  {
    what: "a truck's sticker",
    role: Role.driver,
    path: '/api/driverPhoto/add',
    async open(page, sim) {
      await page.goto('/#/driver/home')
      await page.getByText('上传车贴').click()
      await button(page, '请添加车牌号').click()
      await button(page, '扫描车牌').click()
      // Waits for the scan's reply before the dialog is confirmed. The list has one element, so a
      // second scan would fail here as well.
      await expect.poll(() => sim.calls('ScanPlate')).toMatchObject([{ reply: { status: '0' } }])
      await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
      await button(page, '添加车贴照').click()
      await expect(button(page, '查看车贴照')).toBeVisible()
    },
    send: (page) => button(page, '确认').click(),
    async elsewhere(page) {
      await page.getByText('上传记录').click()
      await sees('粤B68R21')(page)
    },
  },
  {
    what: 'an application to join a site',
    role: Role.siteAdmin,
    path: '/api/approval/apply',
    async open(page) {
      await page.goto('/#/common/joinProject')
      await page.getByPlaceholder('请输入手机号').fill('13800000001')
      await page.getByText('前海湾地铁站基坑工程').click()
    },
    send: (page) => button(page, '发送申请').click(),
  },
  {
    what: 'an application to join a fleet',
    role: Role.driver,
    path: '/api/approval/apply',
    async open(page) {
      await page.goto('/#/driver/home')
      await page.getByText('添加车队').click()
      await page.getByLabel('老板手机').fill('13800000024')
      // The name belongs to the number just typed, so the application isn't sent before the boss
      // has been found.
      await expect(page.getByText('冯军（13800000024）')).toBeVisible()
    },
    send: (page) => button(page, '发送申请').click(),
    here: sees('待审核'),
  },
  {
    what: 'an application to join a fuel station',
    role: Role.oilAdmin,
    path: '/api/approval/apply',
    async open(page) {
      await page.goto('/')
      await buttonWith(page, '加入新油站').click()
      await page.getByPlaceholder('请输入手机号').fill('13800000005')
      await page.getByRole('checkbox', { name: '龙岗中心油站' }).click()
    },
    send: (page) => button(page, '发送申请').click(),
  },
  {
    what: 'the application after an invitation',
    role: Role.driver,
    path: '/api/approval/apply',
    // The address carries the role, the phone number and the site, so nothing is left to type.
    open: (page) =>
      page.goto(`/#/common/share?title=&roleId=${Role.siteAdmin}&mobile=13800000001&projectId=102`),
    send: (page) => button(page, '确 认').click(),
  },
  {
    what: 'a request to change a dumping site',
    role: Role.placeAdmin,
    path: '/api/muckplace/managerModifyMuckplaceProject',
    async open(page) {
      await goToWork(page, '坪山渣土场')
      await page.goto('/#/place/createProject?modify=2')
      await page.getByPlaceholder('请输入详细地址').fill('碧岭街道2号门')
    },
    send: (page) => button(page, '申请修改').click(),
  },
  {
    what: 'a request to change a fuel station',
    role: Role.oilAdmin,
    path: '/oilapi/OilProject/managerModifyOilProject',
    async open(page) {
      await openAt(page, oldStation, '/oilBoss/createOil?modify=2')
      await page.getByPlaceholder('请输入油站名称').fill('南坪第一加油站')
    },
    send: (page) => button(page, '申请修改').click(),
  },
  {
    what: 'a request to change an order',
    role: Role.siteAdmin,
    path: '/api/order/applyUpdateOrder',
    async open(page, sim) {
      // Called through the namespace, because the steps for dumping sites export a `goToWork` too.
      await gate.goToWork(page, sim, 102)
      await page.goto('/#/siteAdmin/siteConfig')
      await page.getByText('工单修改').click()
      await page.getByRole('button', { name: /累计/ }).first().click()
      await button(page, '修改工单').first().click()
      await page.getByPlaceholder('请输入（最多50个字）').fill('改走北环')
      await page.getByPlaceholder('请输入修改原因(必填)').fill('漏填备注')
    },
    send: (page) => button(page, '提交审核').click(),
  },
  {
    what: 'a request to delete an order',
    role: Role.siteAdmin,
    path: '/api/order/applyUpdateOrder',
    async open(page, sim) {
      // The rule is set before he goes to work, so that the pages opened afterwards load with it.
      await letBossAgree(page, { applyForDeletion: 1 })
      await gate.goToWork(page, sim, 102)
      await page.goto('/#/siteAdmin/orderDelet')
      await beginDeletion(page)
    },
    send: (page) => button(page, '确认').click(),
    here: (page) => expect(page.getByRole('article').first()).toContainText('删除审核中'),
    // The form of the unanswered try is still open, so it is cancelled before the deletion is
    // begun again.
    async next(page) {
      await button(page, '取消').click()
      await beginDeletion(page)
    },
  },
  {
    what: 'a request to delete a fuel order',
    role: Role.oilAdmin,
    path: '/oilapi/Oilorder/cancel',
    async open(page) {
      await page.goto('/')
      await page.getByText('南坪加油站').click()
      await page.getByText('粤BDK3072').first().click()
      await button(page, '删除工单').click()
      await page.getByPlaceholder('请输入删除原因').fill('录错车辆')
    },
    send: (page) => button(page, '确认').click(),
  },
  {
    what: 'a request to clear the abnormal mark of an order',
    role: Role.siteAdmin,
    path: '/api/order/orderToNormal',
    async open(page, sim) {
      await letBossAgree(page, { auditAbnormal: 1 })
      await gate.goToWork(page, sim, 102)
      // Puts an abnormal order into the simulated data, under the number that the address below
      // asks for. The Swedish locale writes a time as `2026-01-31 08:05:09`, and it is taken in
      // the page so that it follows the page's clock and time zone.
      await askServer(page, '/native/order', {
        ...{ index: 1, orderSn: 'ODD1', projectId: 102, plateNumber: '粤B00001', workType: 0 },
        ...{ finishTime: await page.evaluate(() => new Date().toLocaleString('sv')) },
        ...{ manageOutId: 4, normal: '2', abnormalRemark: ['可能上错工地'] },
      })
      await page.goto('/#/common/orderDetails?sn=ODD1&type=ab')
      await buttonWith(page, '取消异常').click()
    },
    send: (page) => buttonWith(page, '确定').click(),
    here: sees('审核中'),
  },
]

for (const { what, role, path, open, send, here, elsewhere, next } of creations) {
  /** Some buttons ignore taps for a moment after each try. */
  async function sendUntil(page: Page, isDone: () => Promise<boolean>) {
    // A tap that the question has just covered would wait for good.
    page.setDefaultTimeout(10_000)
    // `toPass` repeats the block whenever something in it throws, be it a tap that times out or a
    // condition that isn't met within half a second.
    await expect(async () => {
      // Asks before each tap, so that a try that took effect late isn't followed by another one.
      if (!(await isDone())) await send(page)
      await expect.poll(isDone, { timeout: 500 }).toBe(true)
    }).toPass()
  }

  test(`after a lost answer he sees what has arrived, and the next tap asks first: ${what}`, async ({
    page,
    sim,
  }) => {
    await sim.signIn(role)
    await open(page, sim)
    await page.route(`**${path}`, loseAnswer)
    // A single tap instead of `sendUntil`: the count below relies on exactly one request having
    // reached the server.
    await send(page)
    await expect(toast(page)).toHaveText(/网络/)
    await here?.(page)

    const question = page.getByRole('dialog').filter({ hasText: '上次提交没有收到答复，可能已经成功。' })
    await sendUntil(page, () => question.isVisible())
    await question.getByRole('button', { name: '取消' }).click()
    await expect(question).toBeHidden()
    // Still one call: neither the taps that brought up the question nor its cancel button sent the
    // record again.
    expect(await sim.calls(path)).toHaveLength(1)
    await elsewhere?.(page)

    if (!next) return
    await next(page)
    // The form is filled in anew, so this send must go through although nobody answers a question
    // here. The count rises from 1 to 2.
    await sendUntil(page, async () => (await sim.calls(path)).length === 2)
  })

  test(`what never left a dead spot is sent without a question: ${what}`, async ({ page, sim }) => {
    await sim.signIn(role)
    await open(page, sim)
    let tries = 0
    // Counts the try and then drops it before it reaches the servers, so `sim.calls` doesn't list
    // it.
    await page.route(`**${path}`, (route) => (tries++, route.abort()))
    // More than one try must get as far as the network. A question after the first failure would
    // hold the second one back, and this would never be reached.
    await sendUntil(page, async () => tries > 1)
    await page.unroute(`**${path}`)
    // The dropped tries aren't in the list, so it starts empty. One call means that the record
    // arrived once the way was free, again without a question.
    await sendUntil(page, async () => (await sim.calls(path)).length === 1)
  })
}
