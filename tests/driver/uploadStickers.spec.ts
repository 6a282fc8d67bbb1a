/*
 * Uploads one sticker with a scanned plate, an identity number and a photo, then opens the form
 * again to see it empty and looks for the upload in the records.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

test('a driver uploads a sticker for a scanned plate, and finds it in his records', async ({ page, sim }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await sim.signIn(Role.driver)
  await page.goto('/#/driver/home')
  await page.getByText('上传车贴').click()

  await button('请添加车牌号').click()
  await button('扫描车牌').click()
  await expect.poll(() => sim.calls('ScanPlate')).toMatchObject([{ reply: { status: '0' } }])
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  // The blanks around the number must not keep the form from being sent.
  await page.getByPlaceholder('请输入身份证号码').fill(' 11010519491231002X ')
  await button('添加车贴照').click()
  await expect(button('查看车贴照')).toBeVisible()
  await button('确认').click()
  await expect(page).toHaveURL(/driver\/home/)

  await page.getByText('上传车贴', { exact: true }).click()
  // Nothing of the first upload may be left, or the next sticker could go out with the old plate
  // or photo.
  await expect(button('请添加车牌号')).toBeVisible()
  await expect(button('查看车贴照')).toBeHidden()
  await button('上传记录').click()
  const newest = page.getByRole('article').first()
  await expect(newest).toContainText('11010519491231002X')
  await expect(newest.getByRole('button', { name: '查看照片' })).toHaveCount(1)
})
