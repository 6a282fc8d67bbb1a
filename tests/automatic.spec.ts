/*
 * Sends two trucks past an exit camera and checks that they are released strictly in turn, the
 * second one from the list of pushes.
 */
import { askServer, goToWork, namesOf } from './gate'
import { expect, test } from './support'

test('a camera at the exit lets the trucks out, one after another', async ({ page, sim }) => {
  const projectId = 103
  const { muckTypeList, muckPlaceList, fleets } = await askServer(page, '/api/project/getProjectInfo', {
    projectId,
  })
  await askServer(page, '/api/projectConfig/quickSelectOperate', {
    projectId,
    title: '夜间',
    isOpening: 1,
    carhopper: '18',
    muckTypeId: muckTypeList[1].id,
    muckPlaceId: muckPlaceList[1].id,
    carCompanyId: fleets[1].id,
  })
  // An init script runs before the app's own scripts, so the app finds the flag for site 103 at
  // its start.
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_103', '1'))
  await goToWork(page, sim, projectId)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)

  await sim.passTruck('exit', '粤B00007')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  // This truck arrives while the first is being handled, so it must wait in the list instead of
  // disturbing that order.
  await sim.passTruck('exit', '粤B00008')
  await expect(page.getByText('【粤B00007】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)

  // The second one came while the first was in hand.
  await page.getByText('推送列表').first().click()
  await expect(page.getByText('推送时间')).toHaveCount(1)
  await page.getByText('粤B00008').click()
  await expect(page.getByText('【粤B00008】放行成功!')).toBeVisible()

  const steps = ['queryOrderStatus', '/api/order/latestTime', 'outOrder', 'Print', 'deleteCameraData']
  // The five calls must appear twice in this order; if the trucks were handled at once, their
  // calls would mix.
  expect(namesOf(await sim.calls(...steps))).toEqual([...steps, ...steps])
  for (const order of await sim.calls('outOrder'))
    expect(order.params).toMatchObject({
      mucktype: muckTypeList[1].title,
      muckplace: muckPlaceList[1].title,
      carCompany: fleets[1].title,
      carhopper: 18,
    })
})
