/*
 * Follows one release by a driver from the scan to the printed ticket, with the excavator chosen
 * on the way. The site's settings are stored before goToWork, the page is then operated by hand,
 * and at the end the recorded calls are checked for their order and for the data that one hands to
 * the next.
 */
import { Role } from '../../src/utils/roles'
import { goToWork, namesOf } from './steps'
import { askServer } from '../steps'
import { expect, test } from '../support'

test('a truck driver releases his truck, linked to the excavator that has loaded it', async ({
  page,
  sim,
}) => {
  const config = {
    in_out: { link_digger: 1 },
    camera: { extra_picture_setting: 0 },
    print: { digger: 1 },
    plateConfigList: { plateConfig: 1 },
  }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101, Role.driver)
  await page.getByRole('button', { name: '扫描车牌' }).click()

  // The excavators are offered from this answer, so it is awaited before the field is opened.
  await sim.answered('/diggerapi/muckorder/diggerList')
  await page.getByText('挖机', { exact: true }).click()
  await page.getByText('卡特320-2号').click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('radio', { name: '淤泥' })).toBeChecked()
  await page.getByRole('button', { name: '打印并放行' }).click()
  await expect(page.getByText('【粤B2K956】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteCarDriver\/scan$/)

  const steps = [
    'ScanPlate',
    '/diggerapi/muckorder/diggerList',
    '/diggerapi/digger/getLoadingInfo',
    'outOrder',
    'Print',
  ]
  // carInOutStatus is asked for here but is missing from `steps`, so the strict comparison below
  // also proves that it was not called.
  const calls = await sim.calls(...steps, '/api/order/carInOutStatus')
  expect(namesOf(calls)).toEqual(steps)
  expect(calls[1].params).toMatchObject({ projectId: 101, carNumber: '粤B2K956', driverOutId: 3 })
  // The id is text in the loading request and a number in the order: '12' there has to be 12 in
  // diggerLoadingId.
  const { id } = calls[2].params as { id: string }
  expect(calls[3].params).toMatchObject({
    type: 1,
    unloadingOff: 1,
    diggerLoadingId: Number(id),
    bindType: 2,
  })
  expect(JSON.stringify(calls[4].params)).toContain('卡特320-2号')
})
