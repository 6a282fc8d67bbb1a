import { h, render } from 'vue'
import type { Segment } from './colouredText'
import type { DialogOptions } from './dialogOptions'
import QuestionDialog from './QuestionDialog.vue'

export interface Question extends DialogOptions {
  text: string | Segment[]
  /** A warning in small print. */
  note?: string
  /** For a longer text: its lines begin at the left. */
  left?: boolean
}

const holder = document.createElement('div')

/**
 * True once the user has confirmed. False too when he leaves the page, or another question takes its place. A
 * question that an open one may lead to has a place of its own.
 */
export const askQuestion = (question: Question, place = holder) =>
  new Promise<boolean>((onAnswer) =>
    render(h(QuestionDialog, { ...question, key: Symbol(), onAnswer }), place),
  )

/** A question with one button. */
export const showNotice = (notice: Question) => askQuestion({ ...notice, cancelText: '' })

/** The red button that acts stands at the left, "取消" at the right. True once its action has succeeded. */
export async function askReversed({ confirmText, action, ...question }: Question) {
  let isDone = false
  await askQuestion({
    ...question,
    cancelText: confirmText,
    cancelDanger: true,
    confirmText: '取消',
    async cancelAction() {
      await action?.()
      isDone = true
    },
  })
  return isDone
}

export const dropQuestion = () => render(null, holder)
