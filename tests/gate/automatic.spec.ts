import { goToWork, holdRelease, namesOf } from './steps'
import { askServer } from '../steps'
import { expect, test } from '../support'

test('a camera at the exit lets the trucks out, one after another', async ({ page, sim }) => {
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_103', '1'))
  await goToWork(page, sim, 103)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)
  await expect.poll(() => sim.calls('/api/projectConfig/quickSelectChange')).toHaveLength(1)

  const letGo = await holdRelease(page)
  await sim.passTruck('exit', '粤B00007')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await sim.passTruck('exit', '粤B00008')
  await letGo()
  await expect(page.getByText('【粤B00007】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)

  // The second truck arrived while the first was being handled.
  const records = page.getByText('推送时间')
  await page.getByText('推送列表').first().click()
  await expect(records).toHaveCount(1)
  await page.getByText('粤B00008').click()
  await expect(page.getByText('【粤B00008】放行成功!')).toBeVisible()
  await page.getByText('推送列表').first().click()
  await expect(page.getByText('暂无数据')).toBeVisible()

  const oneTruck = [
    ...['queryOrderStatus', '/api/order/latestTime'],
    ...['outOrder', 'Print', 'cameraOpen', 'deleteCameraData'],
  ]
  await expect.poll(async () => namesOf(await sim.calls(...oneTruck))).toEqual([...oneTruck, ...oneTruck])

  const { quickSelect } = await askServer(page, '/api/project/getProjectInfo', { projectId: 103 })
  const [{ mucktype, muckplace, car_company }] = quickSelect
  for (const order of await sim.calls('outOrder'))
    expect(order.params).toMatchObject({
      mucktype: mucktype.title,
      muckplace: muckplace.title,
      carCompany: car_company.title,
      carhopper: 18,
    })
})
