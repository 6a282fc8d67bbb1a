import { onActivated } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'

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
  }: { onFresh(): void; onReturn?(mark: string): void; subject?(): unknown },
) {
  const { history } = useRouter().options
  let shown: { subject: unknown } | undefined

  onActivated(() => {
    const mark = localStorage.getItem(key)
    localStorage.removeItem(key)
    const same = shown && String(shown.subject) === String(subject())
    shown = { subject: subject() }
    // A page that is opened anew has no next one: the details were left for another page, with the mark unused.
    const isAnew = history.state.forward === null
    if (mark && same && !isAnew) onReturn?.(mark)
    else onFresh()
  })

  return { openDetails: useDetailOpening(key) }
}

/** For a widget of such a list: opens a detail page, so that the list knows the user when he comes back. */
export function useDetailOpening(key: string) {
  const router = useRouter()
  return (to: RouteLocationRaw, mark = '1') => {
    localStorage.setItem(key, mark)
    void router.push(to)
  }
}

/** For a detail page that has changed something: the list that has opened it finds `mark` instead. */
export function changeMark(key: string, mark: string) {
  if (localStorage.getItem(key)) localStorage.setItem(key, mark)
}
