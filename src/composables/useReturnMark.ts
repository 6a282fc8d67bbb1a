import { onActivated } from 'vue'

/**
 * A list that opens a detail page leaves a mark, so that it knows a return from a fresh visit. The empty text
 * counts as no mark. `subject` tells what the page shows (a site, a role): a return to another one is a fresh visit.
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
