/*
 * Checks how sheets, dialogs and questions open, close and answer, by tapping real buttons in the
 * document's body. `open` mounts a widget on a keep-alive page that a test can leave and return
 * to, while questions are rendered by `askQuestion` itself. `held` supplies an action that stays
 * pending until the test settles it, which makes double taps and late answers repeatable. `tap`
 * flushes pending promises, so what follows it sees the updated page.
 */
import { DOMWrapper, enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { h, KeepAlive, ref, type Component } from 'vue'
import { currentRoute } from '@/utils/currentRoute'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import AddDialog from './AddDialog.vue'
import BottomSheet from './BottomSheet.vue'
import CompanyPicker from './CompanyPicker.vue'
import { askQuestion, dropQuestion } from './question'

enableAutoUnmount(afterEach)
// Questions are rendered into a holder of their own, which unmounting the test's components does
// not touch; an open one would leak into the next test.
afterEach(dropQuestion)

const screen = new DOMWrapper(document.body)
/**
 * Toasts have the dialog role as well, so they are left out.
 */
const isOpen = () => screen.find('[role=dialog]:not(.van-toast)').exists()
const toast = () => screen.get('.van-toast').text()

/**
 * The cross has no text, so buttons are also found by their label.
 */
const button = (name: string) =>
  screen.findAll('button').find((one) => [one.text(), one.attributes('aria-label')].includes(name))!

async function tap(target: Pick<DOMWrapper<Element>, 'trigger'>) {
  await target.trigger('click')
  await flushPromises()
}

/** The widget, open, on a page that stays alive when it is left. */
async function open(widget: Component, props: object) {
  const show = ref(true)
  const isHere = ref(true)
  // Stands in for `v-model:show`: the widget can close itself, and the test sees it in `show`.
  const model = () => ({ show: show.value, 'onUpdate:show': (value: boolean) => (show.value = value) })
  const page = { render: () => h(widget, { title: '标题', ...props, ...model() }) }
  mount(() => h(KeepAlive, () => (isHere.value ? h(page) : null)), { attachTo: document.body })
  await flushPromises()

  async function leaveAndReturn() {
    for (const here of [false, true]) {
      isHere.value = here
      await flushPromises()
    }
  }
  return { show, leaveAndReturn }
}

/** An action that ends when the test says so. */
function held() {
  // Does nothing until the action is called. Each call then puts its own promise's functions into
  // this same object, so `ends` settles the latest call even after destructuring.
  const ends = { resolve: (_?: unknown) => {}, reject: (_: unknown) => {} }
  const action = vi.fn(() => new Promise((resolve, reject) => Object.assign(ends, { resolve, reject })))
  return { action, ends }
}

// The last column tells whether the sheet closes and reports one dismissal. With an `onCancel` of
// its own, 取消 leaves the sheet open and `onDismiss` uncalled.
test.each([
  ['its cross', {}, () => button('关闭'), true],
  ['取消', {}, () => button('取消'), true],
  ['a tap beside it', {}, () => screen.get('.van-overlay'), true],
  ['a tap beside a firm one', { firm: true }, () => screen.get('.van-overlay'), false],
  ['a 取消 of its own', { onCancel() {} }, () => button('取消'), false],
  ['确认', {}, () => button('确认'), false],
])('whether a sheet is dismissed by %s', async (_, props, target, isDismissed) => {
  const onDismiss = vi.fn()
  await open(BottomSheet, { onConfirm() {}, onDismiss, ...props })
  await tap(target())
  expect([isOpen(), onDismiss.mock.calls.length]).toEqual(isDismissed ? [false, 1] : [true, 0])
})

test('a sheet takes no second tap while it slides away', async () => {
  // `show` is declared on the next line, which works because this runs only at a tap.
  const onConfirm = vi.fn(() => (show.value = false))
  const { show } = await open(BottomSheet, { onConfirm })
  const confirm = button('确认')
  await tap(confirm)
  await tap(confirm)
  expect(onConfirm).toHaveBeenCalledOnce()
})

test.each([
  ['sheet', BottomSheet, {}],
  ['dialog', AddDialog, { placeholder: '', save() {} }],
])('a %s closes with its page, and stays closed', async (_, widget, props) => {
  const onDismiss = vi.fn()
  const { show, leaveAndReturn } = await open(widget, { ...props, onDismiss })
  expect(isOpen()).toBe(true)
  await leaveAndReturn()
  // Leaving the page sets `show` to false, so coming back does not reopen the widget, and it does
  // not count as a dismissal.
  expect([show.value, isOpen(), onDismiss.mock.calls]).toEqual([false, false, []])
})

test('a late answer closes only the dialog that has asked', async () => {
  const { action: save, ends } = held()
  const { show, leaveAndReturn } = await open(AddDialog, { placeholder: '', save })
  await tap(button('确认'))
  await leaveAndReturn()
  show.value = true
  await flushPromises()
  // The first save is still pending, so the reopened dialog cannot send a second one yet.
  expect(button('确认').attributes('disabled')).toBeDefined()
  ends.resolve()
  await flushPromises()
  // That save belonged to the earlier opening: its end frees the button but must not close this
  // one.
  expect(isOpen()).toBe(true)
  await tap(button('确认'))
  expect(save).toHaveBeenCalledTimes(2)
})

// The last column counts the calls of both `onCancel` and `cancelAction`: the left button runs
// each once, while every other way of ending the question runs neither. `void` keeps the test from
// waiting for the other question, which nobody answers.
test.each([
  ['确认', () => tap(button('确认')), true, 0],
  ['取消', () => tap(button('取消')), false, 1],
  ['the back key', () => window.dispatchEvent(new Event('popstate')), false, 0],
  ['another page', () => (currentRoute.path = '/other'), false, 0],
  ['another question', () => void askQuestion({ text: '另一个' }), false, 0],
])('a question is answered by %s', async (_, act, isConfirmed, cancels) => {
  const [onCancel, cancelAction] = [vi.fn(), vi.fn()]
  const answer = askQuestion({ text: '确定吗？', onCancel, cancelAction })
  await flushPromises()
  await act()
  expect(await answer).toBe(isConfirmed)
  await flushPromises()
  for (const cancelled of [onCancel, cancelAction]) expect(cancelled).toHaveBeenCalledTimes(cancels)
  // Looks for the text, not for an open dialog, since in the last case the other question is still
  // there.
  expect(screen.text()).not.toContain('确定吗？')
})

test('coloured words are text, and what destroys is red', async () => {
  void askQuestion({ text: ['移除', { text: '<img>', colour: 'main' }], confirmText: '删除', danger: true })
  await flushPromises()
  // Had the name been parsed as HTML, it would have become an element and left no text.
  expect(screen.get('b').text()).toBe('<img>')
  expect(button('删除').attributes('style')).toContain('--bad')
})

test('a question is busy with its action, tells its failure and can be confirmed again', async () => {
  const { action, ends } = held()
  const answer = askQuestion({ text: '确定吗？', action, wording: '移除失败' })
  await flushPromises()
  const confirm = button('确认')
  // The second 确认 and the 取消 both fall into the pending action and must have no effect.
  for (const target of [confirm, confirm, button('取消')]) await tap(target)
  expect(action).toHaveBeenCalledOnce()

  // The failure carries no message, so the toast shows the question's `wording`.
  ends.reject({})
  await flushPromises()
  expect([isOpen(), toast()]).toEqual([true, '移除失败'])
  await tap(confirm)
  ends.resolve()
  expect(await answer).toBe(true)
})

test.each([
  [true, [[0, 0]]],
  [false, []],
])('leaving the field of the add dialog scrolls the page up: %s', async (scrollsUp, calls) => {
  const scrollTo = vi.spyOn(window, 'scrollTo')
  await open(AddDialog, { placeholder: '', scrollsUp, save() {} })
  await screen.get('input').trigger('blur')
  expect(scrollTo.mock.calls).toEqual(calls)
})

test('the add dialog saves a clean text once, keeps a refused one, and begins anew', async () => {
  const { action: save, ends } = held()
  const { show } = await open(AddDialog, { placeholder: '', initial: '旧', ifEmpty: '不能为空', save })
  const field = () => screen.get('input')
  const confirm = button('确认')

  // A lone space counts as empty. The save calls compared below also prove that this tap sent
  // nothing.
  await field().setValue(' ')
  await tap(confirm)
  expect(toast()).toBe('不能为空')

  // The quote and the emoji are dropped, so 黄"土😀 is saved as 黄土, and two taps make one call.
  await field().setValue('黄"土😀')
  await tap(confirm)
  await tap(confirm)
  expect(save.mock.calls).toEqual([['黄土']])
  ends.reject({ errmsg: '已存在' })
  await flushPromises()
  // A refusal shows the server's own message and leaves the cleaned text in the field for another
  // try.
  expect([toast(), field().element.value]).toEqual(['已存在', '黄土'])

  await tap(confirm)
  ends.resolve()
  await flushPromises()
  expect(isOpen()).toBe(false)
  show.value = true
  await flushPromises()
  // After a success the dialog begins with `initial` again, not with the text just saved.
  expect(field().element.value).toBe('旧')
})

test('a company that was added although the answer got lost can be chosen', async () => {
  const { on } = simulate({ role: Role.siteBoss })
  // The simulated server does add the company before the error is thrown, so the picker sees a
  // failure although the company exists.
  on('/api/company/add', async (_, usual) => {
    await usual()
    throw new Error('Network Error')
  })
  const onChoose = vi.fn()
  await open(CompanyPicker, { placeholder: '', chosen: '', onChoose })
  await screen.get('input').setValue('光明土石方')
  // `get` throws while the element is missing, and `waitFor` tries again until the tap succeeds.
  await vi.waitFor(() => tap(screen.get('.add')))
  await vi.waitFor(() => tap(screen.get('[aria-current]')))
  expect(onChoose.mock.calls).toMatchObject([[{ title: '光明土石方' }]])
})
