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

/** The texts of a list whose names are switched on and off. `verb` is "启用" or "停用". */
export interface OnOffTexts {
  heading: string
  addDialog: AddTexts
  question: (verb: string, label: string) => Pick<Question, 'title' | 'text'>
  done: (verb: string) => string
}

/** The configuration of one list of names. */
export interface Names<Row> {
  /** Such as "土类型": the default texts are built from it. */
  noun: string
  labelOf: (row: Row) => string
  /** Both reject to keep their dialog open. A list with a form of its own has no `add`. */
  add?: (name: string) => unknown
  /** If it resolves with a reply, that reply's outcome is shown as a toast. */
  remove: (row: Row) => Promise<ApiReply | void>
  /** `add` and `remove` update the rows themselves, so the list isn't reloaded. */
  keepsRows?: boolean
  /** Why a row can't be removed here. */
  lockOf?: (row: Row) => string | undefined
  wording?: Wording
  grid?: { columns?: number; wholeTile?: boolean }

  // Replacements for the default texts.
  title?: string
  addDialog?: AddTexts
  question?: (label: string) => Partial<Question>
}

/** The rows of a list, reloaded each time the page is shown. A failed load keeps the rows in the store. */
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
