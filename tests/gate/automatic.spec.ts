import { goToWork, holdRelease, namesOf, untilCheckIsOff } from './steps'
import { askServer } from '../steps'
import { expect, test } from '../support'

test('a camera at the exit lets the trucks out, one after another', async ({ page, sim }) => {
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_103', '1'))
  await goToWork(page, sim, 103)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)
  await untilCheckIsOff(sim, 103)

  const letGo = await holdRelease(page)
  await sim.passTruck('exit', '粤B00007')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await sim.passTruck('exit', '粤B00008')
  await letGo()
  const oneTruck = [
    ...['queryOrderStatus', '/api/order/latestTime'],
    ...['outOrder', 'Print', 'cameraOpen', 'deleteCameraData'],
  ]
  await expect
    .poll(async () => namesOf(await sim.calls(...oneTruck)), { timeout: 30_000 })
    .toEqual([...oneTruck, ...oneTruck])
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await page.getByText('推送列表').first().click()
  await expect(page.getByText('暂无数据')).toBeVisible()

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
