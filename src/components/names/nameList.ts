import { computed } from 'vue'
import type { ApiReply } from '@/api/request'
import type { Question } from '@/components/sheets/question'
import { onShown } from '@/composables/onShown'
import { useAnswer, type Answer, type Loading } from '@/composables/useAnswer'
import type { Wording } from '@/utils/failure'
import { listOf } from '@/utils/loose'

/** How the dialog for a new name differs from the usual one. */
export interface AddTexts {
  title?: string
  placeholder?: string
  ifEmpty?: string
  maxlength?: number
  inputmode?: 'decimal'
  unit?: string
  long?: boolean
  forgets?: boolean
  clean?: (typed: string) => string
  leave?: (text: string) => string
}

/** How a list of names that are switched on and off speaks. `verb` is "启用" or "停用". */
export interface OnOffTexts {
  heading: string
  addDialog: AddTexts
  question: (verb: string, label: string) => Pick<Question, 'title' | 'text'>
  done: (verb: string) => string
}

/** What tells one list of names from another. */
export interface Names<Row> {
  /** "土类型": the usual texts are made of it. */
  noun: string
  labelOf: (row: Row) => string
  /** Both reject to keep their dialog open. A list with a form of its own has no `add`. */
  add?: (name: string) => unknown
  /** The outcome of a reply is told. */
  remove: (row: Row) => Promise<ApiReply | void>
  /** They change the rows themselves: nothing is read again. */
  keepsRows?: boolean
  /** Why a row can't be removed here. */
  lockOf?: (row: Row) => string | undefined
  wording?: Wording
  grid?: { columns?: number; wholeTile?: boolean }

  // Instead of the usual texts.
  title?: string
  addDialog?: AddTexts
  question?: (label: string) => Partial<Question>
}

/** The rows of a list, read at each showing. A store keeps them, so a failed load leaves those that it knows. */
export function useNames<Row>(
  load: () => Promise<unknown>,
  rows: () => Row[] | undefined,
  loading?: Loading,
): Answer<Row[]> {
  const answer = useAnswer<boolean>(() => load().then(() => ({ data: true })), loading)
  const isAwaited = () => answer.state.value === 'loading' && !answer.data.value
  onShown(() => void answer.reload())
  return { ...answer, data: computed(() => (isAwaited() ? undefined : listOf(rows()))) }
}
