/*
 * Builds the share data for one question and takes the link apart again, to show that the title
 * and the category survive the trip through the query.
 */
import { expect, test } from 'vitest'
import { sharedAnswer } from './answer'

test('a shared answer opens under its own title', () => {
  window.AppBaseConfig = { pageUrl: 'https://app.example.com' } as typeof window.AppBaseConfig
  window.location.hash = '#/questionNew/detail'
  // Unescaped, "&", "=" and "#" would cut the query short or split it. The category has twelve
  // characters, two above the limit.
  const question = { id: '5', title: '打印机 & 小票=空白#怎么办？', fenleiTitle: '打印机与小票打印问题十二' }
  const { title, content, target_url } = sharedAnswer('工地老板', question)
  expect(title).toBe('工地老板常见问题')
  expect(content).toBe(`打印机与小票打印问题...\n${question.title}`)

  const [address, query] = target_url.split('?')
  expect(address).toBe('https://app.example.com/#/questionNew/detail')
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({ ...question, fromShare: '1' })
  // Exactly ten characters stay whole, without the dots.
  expect(sharedAnswer('', { ...question, fenleiTitle: '打印机与小票打印问题' }).content).toMatch(
    /^打印机与小票打印问题\n/,
  )
})
