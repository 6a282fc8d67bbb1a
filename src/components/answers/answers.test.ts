/*
 * Tests how answers get from a request to the screen: `useAnswer` and `usePagedList` hold the
 * state, `AnswerFrame` and `PagedRows` draw it, `DrawGuard` contains drawing errors and
 * `PullToReload` reports the outcome of a pull. `frame` collects the open questions in `asked`, so
 * a test can settle them in whatever order it needs. `draw` mounts the result and reads its text
 * after pending promises have run.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { PullRefresh } from 'vant'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { computed, defineComponent, h, ref, type FunctionalComponent, type VNode } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { usePagedList } from '@/composables/usePagedList'
import AnswerFrame from './AnswerFrame.vue'
import DrawGuard from './DrawGuard.vue'
import PagedRows from './PagedRows.vue'
import PullToReload from './PullToReload.vue'

enableAutoUnmount(afterEach)
beforeEach(() => {
  // Some of these tests provoke drawing errors on purpose, and their messages would clutter the
  // output.
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
})

/** `h` can't take generic components. */
const untyped = (component: unknown) => component as FunctionalComponent<Record<string, unknown>>

function draw(render: () => VNode) {
  const page = mount({ render: () => h('div', render()) })
  return {
    text: () => flushPromises().then(() => page.text()),
    retry: () => page.find('button').trigger('click'),
  }
}

/** An answer that comes when the test says so. */
function frame() {
  const asked: { answer(reply: { data: unknown; status?: number }): void; fail(failure: unknown): void }[] =
    []
  const names = useAnswer<unknown>(() => new Promise((answer, fail) => asked.push({ answer, fail })))
  // `trim` throws on anything but a string, which is how a test provokes an answer that can't be
  // drawn.
  const slot = ({ data }: { data: string[] }) => data.map((name) => name.trim()).join()
  return {
    names,
    asked,
    ...draw(() => h(untyped(AnswerFrame), { answer: names, emptyText: '没有人' }, { default: slot })),
  }
}

// A null answer counts as an empty success. A refusal makes `reload` resolve to false, and its
// text is followed by the label of the retry button, 重试.
test.each([
  [{ data: ['甲', '乙'] }, '甲,乙', true],
  [{ data: [] }, '没有人', true],
  [{ data: null }, '没有人', true],
  [{ data: [], status: -1, errmsg: '没有权限' }, '没有权限重试', false],
  [{ data: [], status: -1 }, '加载失败，请重试重试', false],
])('the reply %j is drawn as %s', async (reply, shown, outcome) => {
  const { names, asked, text } = frame()
  const loading = names.reload()
  expect(await text()).toBe('加载中...')
  asked[0].answer(reply)
  expect([await loading, await text()]).toEqual([outcome, shown])
})

test('a kept answer stays while the next one loads or fails; any other goes at once', async () => {
  const { names, asked, text, retry } = frame()
  void names.reload()
  asked[0].answer({ data: ['甲'] })
  await text()
  void names.reload({ keep: true })
  expect(await text()).toBe('甲')
  asked[1].fail(new Error('Network Error'))
  // The failure is shown above the names that were kept, so the text holds the message, the button
  // and then 甲.
  expect(await text()).toBe('网络信号差，请检查!重试甲')
  // The button asks anew, which adds the third entry to `asked`.
  await retry()
  asked[2].answer({ data: ['乙'] })
  expect(await text()).toBe('乙')
  void names.reload()
  expect(await text()).toBe('加载中...')
})

test('older questions show nothing, and share the outcome of the newest', async () => {
  const { names, asked, text } = frame()
  const outcomes = Promise.all([names.reload(), names.reload(), names.reload()])
  // The newest question is answered first. The late reply and the late failure must then neither
  // replace 丙 nor turn an outcome into false.
  asked[2].answer({ data: ['丙'] })
  asked[1].answer({ data: ['乙'] })
  asked[0].fail(new Error('Network Error'))
  expect([await outcomes, await text()]).toEqual([[true, true, true], '丙'])
})

test('an answer that can’t be drawn offers another try', async () => {
  const { names, asked, text, retry } = frame()
  void names.reload()
  // The request succeeds, but the slot calls `trim` on null while drawing.
  asked[0].answer({ data: [null] })
  expect(await text()).toBe('部分内容无法显示重试')
  await retry()
  asked[1].answer({ data: ['甲'] })
  expect(await text()).toBe('甲')
})

test('a bad row costs only itself', async () => {
  // The 5 has no `trim`, so only the middle row fails. The total equals the three rows loaded,
  // hence the closing line that there are no more.
  const list = usePagedList<unknown>(async () => ({ data: ['甲', 5, '乙'], total: 3 }))
  const { text } = draw(() =>
    h(untyped(PagedRows), { list }, { default: ({ row }: { row: string }) => row.trim() }),
  )
  await list.reload()
  expect(await text()).toBe('甲部分内容无法显示重试乙没有更多了')
})

test('the notice stays as long as the bad row does', async () => {
  const rows = ref<unknown[]>([5])
  const Row = defineComponent((props: { row: unknown }) => () => (props.row as string).trim(), {
    props: ['row'],
  })
  const { text } = draw(() =>
    h(DrawGuard, { of: rows.value }, () => rows.value.map((row) => h(Row, { row }))),
  )
  await text()
  // The new array redraws the list, but its first row is still bad: the notice has to remain
  // beside the good one.
  rows.value = [5, '甲']
  expect(await text()).toBe('甲部分内容无法显示重试')
  // With the bad row replaced the notice goes by itself, without a tap on retry.
  rows.value = ['乙', '甲']
  expect(await text()).toBe('乙甲')
})

test('a widget that a store breaks later is caught; a failing tap is not', async () => {
  const name = ref<string | null>('甲')
  const Widget = defineComponent(() => {
    const shown = computed(() => name.value!.trim())
    // Invalid JSON makes the tap throw. An error in an event handler says nothing about the
    // drawing, so the widget must stay.
    return () => h('button', { onClick: () => JSON.parse('{') }, shown.value)
  })
  const { text, retry: tap } = draw(() => h(DrawGuard, () => h(Widget)))
  await expect(tap()).rejects.toThrow(SyntaxError)
  expect(await text()).toBe('甲')
  // The computed value now throws during an update, long after the first drawing succeeded.
  name.value = null
  expect(await text()).toContain('部分内容无法显示')
})

// A reload that returns nothing counts as success, while a single false among several outcomes
// makes the whole pull a failure.
test.each([
  ['true', async () => true, '刷新成功'],
  ['nothing', async () => {}, '刷新成功'],
  ['false', async () => false, '刷新失败'],
  ['one false of two', async () => [true, false], '刷新失败'],
  ['a rejection', () => Promise.reject(new Error('Network Error')), '刷新失败'],
])('a pull that ends with %s', async (_, reload, said) => {
  const area = mount(PullToReload, { props: { reload } })
  const { $emit } = area.findComponent(PullRefresh).vm
  // These two events stand in for the gesture: `PullRefresh` first reports that it is loading,
  // then asks for the refresh.
  $emit('update:modelValue', true)
  await flushPromises()
  $emit('refresh')
  await flushPromises()
  expect(area.text()).toBe(said)
})
