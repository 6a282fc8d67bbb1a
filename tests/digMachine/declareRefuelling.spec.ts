/*
 * Declares a refuelling as a digger driver, first incomplete, then without a network, then
 * successfully, and checks that the entries survive the failure and the new declaration comes
 * first in the list.
 */
import { Role } from '../../src/utils/roles'
import { button, toast } from '../steps'
import { expect, test } from '../support'
import { fillInRefuelling } from './steps'

test('a declaration that got lost keeps what was entered, and then heads the list', async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  await page.goto('/#/digMachine/refuelingDeclaration')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('请选择加油公司')
  await fillInRefuelling(page, sim, '88.888')
  await expect(button(page, '查看附件')).toBeVisible()

  await sim.set({ network: 'off' })
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  await button(page, '提交').click()
  // The litres are cut to two decimals, not rounded: 88.888 becomes 88.88, where rounding would
  // give 88.89.
  await expect(page.getByRole('article').first()).toContainText(/今天.*88\.88L.*A02.*粤海油品配送/)
  // The form was submitted twice with an attachment, yet the picture is uploaded once.
  await expect.poll(() => sim.calls('uploadPic')).toHaveLength(1)

  await page.getByText('已删除').click()
  await expect(page.getByText('已被老板删除')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('article').first()).toContainText('88.88L')
})
