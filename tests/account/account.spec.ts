/*
 * Walks through the account pages in a browser: name, phone number, portrait and cancelling the
 * account. Each test first sets up the simulated user or platform, then acts as a user would and
 * looks for the message on the page. Most of them end by reading sim.calls, which shows what was
 * really sent and in which order.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

/** By way of the user centre, where the phone tells who is signed in. */
async function open(page: Page, path: string) {
  await page.goto('/#/userCenter')
  // The name has to be there before moving on. The next goto changes only the hash, so the page
  // isn't loaded again and the app keeps its user.
  await expect(page.getByText('王小敏')).toBeVisible()
  await page.goto(`/#${path}`)
}

test('a user changes his name', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/#/userCenter')
  await page.getByRole('button', { name: '王小敏' }).click()
  await page.getByText('真实姓名').click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('名称未修改')).toBeVisible()

  await page.getByPlaceholder('请输入真实姓名').fill(' 王敏 ')
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '王敏' })).toBeVisible()
  // A single call is expected: confirming the unchanged name sent nothing, and the spaces around
  // the new one are gone.
  await expect
    .poll(() => sim.calls('/terravo/api/user/modifyMoreInf'))
    .toMatchObject([{ params: { userId: 4, name: '王敏' } }])
})

test('a user moves to a new phone number', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await open(page, '/resetPhone')
  const next = page.getByRole('button', { name: '下一步' })
  await page.getByRole('button', { name: '发送短信验证码' }).click()
  await expect(page.getByText('秒后重新获取')).toBeVisible()
  // The simulation refuses this code and accepts 123456, so the first try must not lead to the
  // next step.
  await page.getByPlaceholder('请输入验证码').fill('000000')
  await next.click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill('123456')
  await next.click()

  const number = page.getByPlaceholder('请输入新的手机号')
  const sendCode = page.getByRole('button', { name: '发送短信验证码' })
  await number.fill('13800000001')
  await sendCode.click()
  await expect(page.getByText('请输入一个未注册的手机号码')).toBeVisible()
  await number.fill('13712345678')
  await sendCode.click()
  await page.getByPlaceholder('请输入验证码').fill('123456')
  await page.getByRole('button', { name: '确认' }).click()

  await expect(page).toHaveURL(/#\/userCenter$/)
  await expect
    .poll(() => sim.calls('/terravo/api/user/modifyMobile'))
    .toMatchObject([{ params: { mobile: '13712345678', newMobile: '13800000004' } }])
  // One code went to the old number and one to the new. 13800000001 was turned down as already
  // registered before a code was sent, so it is missing here.
  const codesFor = (await sim.calls('/api/sms/send')).map(
    ({ params }) => (params as { mobile: string }).mobile,
  )
  expect(codesFor).toEqual(['13800000004', '13712345678'])
})

/** Twice as wide as high: green in the middle, red where it juts out of a square. */
async function widePicture(page: Page) {
  // Drawn in the page, since Node has no canvas of its own. The red strips are 400 pixels wide on
  // either side, just what a centred square of 800 leaves out.
  const url = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1600, height: 800 })
    const context = canvas.getContext('2d')!
    context.fillStyle = 'red'
    context.fillRect(0, 0, 1600, 800)
    context.fillStyle = 'lime'
    context.fillRect(400, 0, 800, 800)
    return canvas.toDataURL()
  })
  return Buffer.from(url.split(',')[1], 'base64')
}

test('a picture of any shape becomes a square one', async ({ page, sim }) => {
  await sim.set({ native: false })
  // A browser remembers its user by itself.
  const user = { id: 4, token: 'token-4', username: '王小敏' }
  // An init script runs before the page's own scripts, so the user is already stored when the app
  // starts.
  await page.addInitScript((record) => localStorage.setItem('userinfo', JSON.stringify(record)), user)
  await open(page, '/portraitEditor')
  await page.getByRole('button', { name: '修改头像' }).click()
  // The wait begins before the click that opens the chooser, or the event could pass unheard. It
  // is awaited only further down, as nothing would open it yet.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles({ name: 'wide.png', mimeType: 'image/png', buffer: await widePicture(page) })
  await expect(page.getByText('头像已更新')).toBeVisible()

  const [{ params }] = await sim.calls('/terravo/api/user/modifyMoreInf')
  const { avatar } = params as { avatar: string }
  expect(avatar).toMatch(/^uploader\/avatar\/\d+_4_\w{16}\.jpg$/)
  // Loads the stored picture and looks at both ends of its bottom row. Green there means that the
  // middle was cut out; a picture squeezed into the square would still be red at its edges.
  const corners = await page.evaluate(async (path) => {
    const picture = await createImageBitmap(await (await fetch(`/sim/img/${path}`)).blob())
    const { width, height } = picture
    const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    context.drawImage(picture, 0, 0)
    // Limits instead of exact values, because JPEG shifts colours a little.
    const isGreen = (x: number) => {
      const [red, green] = context.getImageData(x, height - 1, 1, 1).data
      return green > 200 && red < 50
    }
    return { width, height, left: isGreen(0), right: isGreen(width - 1) }
  }, avatar)
  expect(corners).toEqual({ width: 800, height: 800, left: true, right: true })
})

// The phone gets the source as a string, '1' for the camera and '0' for the album.
for (const [name, source] of [
  ['相机', '1'],
  ['相册', '0'],
])
  test(`a picture from the phone becomes the user's: ${name}`, async ({ page, sim }) => {
    await sim.signIn(Role.siteAdmin)
    await open(page, '/portraitEditor')
    await page.getByRole('button', { name: '修改头像' }).click()
    await page.getByRole('button', { name }).click()
    await expect(page.getByText('头像已更新')).toBeVisible()
    await expect.poll(() => sim.calls('pickPhoto')).toMatchObject([{ params: { source } }])
  })

test('a picture that the server refuses without a reason says what failed', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  // The reply has a status but no message, so the text shown has to come from the app itself.
  await page.route('**/modifyMoreInf', (route) => route.fulfill({ json: { status: -1 } }))
  await open(page, '/portraitEditor')
  await page.getByRole('button', { name: '修改头像' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  await expect(page.getByText('更新头像失败')).toBeVisible()
})

test('an account is cancelled only with the code from the SMS', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await open(page, '/accountSecurity')
  await page.getByText('注销账号').click()
  const code = page.getByPlaceholder('请输入验证码')
  // Without `exact` the name would match as a part, and 仍要注销 would fit as well.
  const confirm = page.getByRole('button', { name: '注销', exact: true })

  // Leaving the dialog with the phone's own button cancels nothing.
  await page.getByRole('button', { name: '仍要注销' }).click()
  // Even a valid code that has been typed in must have no effect when the dialog is left by going
  // back.
  await code.fill('123456')
  await page.goBack()
  await page.getByText('注销账号').click()

  await page.getByRole('button', { name: '仍要注销' }).click()
  await page.getByRole('button', { name: '发送短信验证码' }).click()
  await code.fill('000000')
  await confirm.click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  // Covers both tries so far, the dialog that was left and the wrong code.
  expect(await sim.calls('/api/user/logOffUser')).toEqual([])

  await code.fill('123456')
  await confirm.click()
  await expect(page.getByText('账号已注销')).toBeVisible()
  await expect(page).toHaveURL(/#\/userCenter$/)
  const steps = ['/api/sms/send', '/api/sms/verify', '/api/user/logOffUser', 'loginout', 'needLogin']
  // The verification appears twice, first for 000000 and then for 123456, hence steps[1] followed
  // by slice(1), which starts with it again. Only after the second one come the cancelling, the
  // sign-out and the call for a new login.
  await expect
    .poll(async () => (await sim.calls(...steps)).map(({ name }) => name))
    .toEqual([steps[0], steps[1], ...steps.slice(1)])
})
