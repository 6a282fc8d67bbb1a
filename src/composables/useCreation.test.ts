/*
 * Runs requests with chosen endings through `useCreation` and `useSending`, and answers the real
 * dialog by clicking its buttons. What counts is how often the request runs and what `send`
 * resolves to.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { useCreation } from './useCreation'
import { useSending } from './useSending'

/**
 * After `lost` and `bad gateway` the subject stays open and the next try asks. `done`, the
 * refusals and `not found` settle it, while `never left` and `stopped by a check` leave it as it
 * was.
 */
const ends = {
  done: undefined,
  lost: new Error('timeout of 20000ms exceeded'),
  'bad gateway': Object.assign(new Error('服务器出错(502)，请稍后再试'), { reply: { code: 502 } }),
  'not found': Object.assign(new Error('服务器出错(404)，请稍后再试'), { reply: { code: 404 } }),
  'never left': Object.assign(new Error('Network Error'), { neverLeft: true }),
  refused: { status: -1, errmsg: '余额不足' },
  'a refusal that resolves': { status: -1, errmsg: '余额不足' },
  'stopped by a check': { errmsg: '请填写备注' },
}

/** The button of the question that is open, if there is one. */
const answerOf = (name: string) =>
  [...document.querySelectorAll<HTMLElement>('[role=dialog]:not(.van-toast) button')]
    .filter((button) => button.textContent === name)
    .pop()

/** Each try: how its request would end, and what the user answers if he is asked. */
const stories: [string, [keyof typeof ends, answer?: '取消' | '再次提交'][], sent: number][] = [
  ['a success asks nothing', [['done'], ['done']], 2],
  ['nor does a refusal', [['refused'], ['not found'], ['a refusal that resolves'], ['done']], 4],
  ['nor a dead spot', [['never left'], ['never left'], ['done']], 3],
  ['a lost answer asks at the next try, and only then', [['lost'], ['done', '再次提交'], ['done']], 3],
  ['so does a failed gateway', [['bad gateway'], ['refused', '再次提交'], ['done']], 3],
  ['on 取消 nothing is sent, and the next try asks again', [['lost'], ['done', '取消'], ['done', '取消']], 1],
  [
    'what never left and what a check has stopped settle nothing',
    [['lost'], ['never left', '再次提交'], ['stopped by a check', '再次提交'], ['done', '取消']],
    3,
  ],
]

test.each(stories)('%s', async (_, tries, sent) => {
  const reload = vi.fn()
  let next: keyof typeof ends = 'done'
  let requests = 0
  // `useCreation` remembers open subjects by request function, so a new function for each story
  // starts with none. All tries in a story share the default subject.
  const create = useCreation(async () => {
    requests++
    if (next === 'a refusal that resolves') return ends[next]
    if (ends[next]) throw ends[next]
  })
  const { send } = useSending({ reload })
  for (const [end, answer] of tries) {
    reload.mockClear()
    next = end
    // Not awaited yet: with the question open, `send` can't finish until a button is clicked
    // below.
    const sending = send(create)
    await flushPromises()
    expect(Boolean(answerOf('再次提交'))).toBe(Boolean(answer))
    if (answer) answerOf(answer)!.click()
    expect(await sending).toBe(end === 'done' && answer !== '取消')
    // Whoever is sent to look must see the truth.
    if (answer === '取消') expect(reload).toHaveBeenCalledOnce()
    // A closing dialog may still be in the document, and the next try would mistake its button for
    // a new question.
    await vi.waitUntil(() => !answerOf('再次提交'))
  }
  // A cancelled question throws before the request is called, so it adds nothing here.
  expect(requests).toBe(sent)
})

test('the question is only about the subject whose answer was lost', async () => {
  const sent: string[] = []
  let isLost = true
  const create = useCreation(
    async (truck: string, litres: number) => {
      sent.push(`${truck} ${litres}`)
      if (isLost) throw ends.lost
      // A record with a `status` but no `errmsg` is not taken for a refusal, so `send` gives true.
      return { id: 7, status: 1 }
    },
    (truck) => truck,
  )
  const { send } = useSending()
  await send(() => create('粤B1', 200))
  isLost = false
  expect(await send(() => create('粤B2', 90))).toBe(true)
  // The subject is the truck alone, so 210 litres instead of 200 still brings up the question.
  const again = send(() => create('粤B1', 210))
  await flushPromises()
  answerOf('取消')!.click()
  expect(await again).toBe(false)
  expect(sent).toEqual(['粤B1 200', '粤B2 90'])
})
