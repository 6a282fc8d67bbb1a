import { onActivated } from 'vue'

/**
 * Lets a list tell a return from its detail page from a fresh visit, by a mark in localStorage. An empty
 * text counts as no mark. `subject` identifies what the page shows (a site, a role): when that has changed,
 * a return counts as a fresh visit.
 */
export function useReturnMark(
  key: string,
  {
    onFresh,
    onReturn,
    subject = () => '',
  }: { onFresh(): void; onReturn(mark: string): void; subject?(): unknown },
) {
  let shown: { subject: unknown } | undefined

  onActivated(() => {
    const mark = localStorage.getItem(key)
    localStorage.removeItem(key)
    const same = shown && String(shown.subject) === String(subject())
    shown = { subject: subject() }
    if (mark && same) onReturn(mark)
    else onFresh()
  })

  return {
    /** Call it just before the detail page opens. */
    mark: (value = '1') => localStorage.setItem(key, value),
  }
}
