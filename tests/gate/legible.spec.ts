/*
 * Checks that a release can be read and operated on a small screen, by day and by night.
 * askForEverything makes the exit form long and is called before goToWork, so that the site is
 * entered with these settings. Positions are then measured from bounding boxes, and faintTexts has
 * to return an empty list for each state of the page that is examined.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { faintTexts } from '../contrast'
import { goToWork, plateInForm } from './steps'
import { askServer, button, buttonWith, choose, enlargeLetters } from '../steps'
import { expect, test } from '../support'

// Holds for the whole file. The checks of position depend on this size, as a taller screen might
// show the form without any scrolling.
test.use({ viewport: { width: 375, height: 667 } })

/** A site whose exit form is longer than the screen. */
async function askForEverything(page: Page) {
  const config = {
    camera: { extra_picture_setting: 1, on_site_photo: 1 },
    in_out: { soil_type: 1, slag_type: 1, show_weight: 1, orderSignature: 1 },
    work: { showWorkType: 1 },
  }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
}

test('the exit form opens at its first choice, and names the truck to its end', async ({ page, sim }) => {
  await askForEverything(page)
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await buttonWith(page, '扫描车牌').click()
  // The boxes below are measured once, without a retry, so the form has to be drawn as far as its
  // photos first.
  await expect(page.getByRole('button', { name: '添加场内照' })).toBeVisible()
  const choice = (await page.getByRole('radio').first().boundingBox())!
  const footer = (await page.locator('footer', { hasText: '打印并放行' }).boundingBox())!
  // The lower edge of the first choice must not be under the footer: with y 500 and height 40 it
  // ends at 540, which fits above a footer that starts at 600.
  expect(choice.y + choice.height).toBeLessThanOrEqual(footer.y)

  await page.getByPlaceholder('出场车重').fill('38.2')
  // A placeholder disappears once something is typed, and getByText does not look at it. The name
  // of the field therefore has to stand beside it as text.
  await expect(page.getByText('出场车重')).toBeVisible()
  await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
  // Proves that the form has really scrolled; otherwise the plate would be in view for no merit of
  // its own.
  await expect(page.getByText('放行时间')).not.toBeInViewport()
  await expect(plateInForm(page)).toBeInViewport({ ratio: 1 })
  const title = (await page.locator('header', { hasText: '取消' }).boundingBox())!
  // The title bar's height serves as its lower edge, so the plate has to sit below the bar and not
  // behind it.
  expect((await plateInForm(page).boundingBox())!.y).toBeGreaterThanOrEqual(title.height)
})

test('large letters leave the titles of the photos in one line, and the plate can be corrected', async ({
  page,
  sim,
}) => {
  await askForEverything(page)
  await sim.set({ plates: ['粤BD12345'] })
  await goToWork(page, sim, 101)
  await buttonWith(page, '扫描车牌').click()
  const title = page.getByRole('heading', { name: '上传车斗照' })
  const { height } = (await title.boundingBox())!
  await enlargeLetters(page)
  // A title in one line grows with its letters, from 20 to 26 pixels for instance, a ratio of 1.3.
  // A break into two lines would give about 2.6. The allowed difference is 0.05.
  await expect.poll(async () => (await title.boundingBox())!.height / height).toBeCloseTo(1.3, 1)
  await expect(button(page, '修改')).toBeInViewport({ ratio: 1 })
})

test("by night the excavator's loading orders are as dark as the release", async ({ page, sim }) => {
  await goToWork(page, sim, 105, Role.siteAdmin, '晚班')
  await page.goto('/#/siteAdmin/diggerLoadingList?digger=701&title=A01')
  await expect(buttonWith(page, '关联工单').first()).toBeVisible()
  expect(await faintTexts(page)).toEqual([])
  await expect(page.locator('html.night')).toHaveCount(1)
})

for (const shift of ['白班', '晚班'])
  test(`every text of a release can be read: ${shift}`, async ({ page, sim }) => {
    // faintTexts is called once and not polled, so the text of the wanted state is awaited first.
    // The class on the html element shows that the colours examined are those of the current
    // shift.
    async function read(text: string) {
      await expect(page.getByText(text).first()).toBeVisible()
      expect(await faintTexts(page)).toEqual([])
      await expect(page.locator('html.night')).toHaveCount(shift === '晚班' ? 1 : 0)
    }
    await askForEverything(page)
    await sim.set({ plates: ['粤B2K956'] })
    await goToWork(page, sim, 101, Role.siteAdmin, shift)
    await read('粤BD12345')
    await buttonWith(page, '扫描车牌').click()
    await buttonWith(page, '添加签名').click()
    await read('清除')

    // One stroke from (100, 200) to (250, 300). The five steps give the pad moves in between, as a
    // finger would.
    await page.mouse.move(100, 200)
    await page.mouse.down()
    await page.mouse.move(250, 300, { steps: 5 })
    await page.mouse.up()
    await buttonWith(page, '确认').click()
    const signature = page.getByRole('button', { name: '查看签名' }).locator('img')
    // Reads the red value of two pixels, one near the corner and one on the stroke. They must be
    // 255 and 0 in both shifts, so the signature stays dark on white even when the page is in
    // night colours. Without decode() the picture might be drawn before it is ready.
    const paperAndInk = await signature.evaluate(async (picture: HTMLImageElement) => {
      await picture.decode()
      const canvas = new OffscreenCanvas(picture.naturalWidth, picture.naturalHeight).getContext('2d')!
      canvas.drawImage(picture, 0, 0)
      return [canvas.getImageData(5, 5, 1, 1).data[0], canvas.getImageData(160, 194, 1, 1).data[0]]
    })
    expect(paperAndInk).toEqual([255, 0])

    // Pressed too early on purpose, so that the message about the missing soil is examined as
    // well.
    await buttonWith(page, '打印并放行').click()
    await read('请先选择土类型')
    await choose(page, '黄土')
    await choose(page, '盐田码头')
    await buttonWith(page, '打印并放行').click()
    await read('放行成功')
  })
