/*
 * Lets one truck leave a site while the page's clock crosses midnight. The night shift is chosen
 * at 23:57 and the release is tapped five minutes later. The order sent to the phone must then
 * carry the next day's finish time, while the printed ticket still names the date on which the
 * shift began.
 */
import dayjs from 'dayjs'
import { Role } from '../../src/utils/roles'
import { buttonWith, choose } from '../steps'
import { expect, test } from '../support'
import { goToWork } from './steps'

test('a truck that leaves after midnight belongs to the night that began the day before', async ({
  page,
  sim,
}) => {
  const evening = dayjs().hour(23).minute(57)
  await page.clock.install({ time: evening.toDate() })
  // The servers' clock can't be moved, and a phone that disagrees with it releases nothing.
  await page.route('**/api/order/latestTime', (route) => route.abort())
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101, Role.siteAdmin, '晚班')
  const [{ reply: number }] = await sim.answered('/api/order/sn')

  await buttonWith(page, '扫描车牌').click()
  await buttonWith(page, '添加车斗照').click()
  await choose(page, '黄土')
  await choose(page, '盐田码头')
  // 23:57 plus five minutes is 00:02, which the expected `00:0` matches; a slow run may drift up
  // to 00:09.
  await page.clock.fastForward('05:00')
  await buttonWith(page, '打印并放行').click()
  await expect(page.getByText('【粤B2K956】放行成功!')).toBeVisible()

  const nextDay = evening.add(1, 'day')
  expect(await sim.lastSent('outOrder')).toMatchObject({
    orderSn: (number as { data: string }).data,
    workType: '1',
    price: '420',
    finishTime: expect.stringContaining(nextDay.format('YYYY-MM-DD 00:0')),
  })
  await expect
    .poll(() => sim.lastSent('Print').then(JSON.stringify))
    .toContain(evening.format('晚班(M月D日)'))
  await expect(buttonWith(page, nextDay.format('YYYY.MM.DD'))).toBeVisible()
  await expect(buttonWith(page, '放行记录')).toHaveText(/^1/)
})
