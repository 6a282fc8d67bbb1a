/*
 * Restores finished sites and fuel stations from the recycle bin, which both kinds of boss open at
 * the same address. The tests pick entries on the page and then compare the ids sent for restoring
 * with those in the list the server returned, read by `idsIn`. The first test also loses the
 * network once while the confirmation is open.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { checkbox, toast } from '../steps'
import { expect, test } from '../support'

/**
 * Allows a single non-word character, such as an icon, and spaces before the name, but nothing
 * after it. In JavaScript `\W` covers Chinese characters too.
 */
const button = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^\\W?\\s*${name}$`) })

type Listed = { data: { list: { id: number }[] }[] }
/**
 * Flattens the groups into one list in page order: groups with ids 7 and 8, 9 become `[7, 8, 9]`.
 */
const idsIn = (reply: unknown) => (reply as Listed).data.flatMap(({ list }) => list.map(({ id }) => id))

test('a site boss restores two sites, whose ticks a lost network does not take away', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/siteBoss/recyclebin')
  await expect(page.getByRole('article')).toContainText(['已完工 . 1天', '已完工 . 2天', '已完工 . 13天'])

  await button(page, '选择').click()
  await checkbox(page, '坂田北').click()
  // Cancelling must drop the tick just made; after choosing again, restoring finds nothing ticked
  // and asks for a choice.
  await button(page, '取消').click()
  await button(page, '选择').click()
  await button(page, '恢复').click()
  await expect(toast(page)).toHaveText('请勾选要恢复的工地')

  await checkbox(page, '蛇口').click()
  await checkbox(page, '宝安').click()
  await button(page, '恢复').click()
  await expect(page.getByRole('dialog', { name: '恢复提示' })).toContainText('您确定要恢复已勾选的工地?')
  await sim.set({ network: 'off' })
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  // The same dialog is confirmed again without ticking anything anew, so both choices have to
  // outlast the failed attempt.
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('恢复成功')
  await expect(page).toHaveURL(/siteBoss\/home/)

  const [list, restoration] = await sim.calls('/api/project/deleteList', '/api/project/batchRecover')
  const [first, , third] = idsIn(list.reply)
  // The ids follow the order of ticking, not of the list: the third entry was ticked before the
  // first.
  expect(restoration.params).toMatchObject({ userId: 1, projectIds: `${third},${first}` })
  await page.goBack()
  await expect(page.getByRole('article')).toHaveText([/坂田北/])
})

test('a fuel boss restores one station', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  await page.goto('/#/siteBoss/recyclebin')
  await button(page, '恢复').last().click()
  await expect(page.getByRole('dialog', { name: '恢复提示' })).toContainText('您确定要恢复油站观澜工地油站？')
  await button(page, '确认').click()
  await expect(page).toHaveURL(/oilBoss\/home/)

  const calls = await sim.calls('/oilapi/OilProject/deleteList', '/oilapi/OilProject/batchRecoverOilProject')
  // The last button belongs to the second station, hence index 1. The id goes out as a string
  // under `ids`, and unlike for sites no `userId` goes with it.
  expect(calls[1].params).toMatchObject({ ids: String(idsIn(calls[0].reply)[1]) })
  expect(calls[1].params).not.toHaveProperty('userId')
})
