import { ref } from 'vue'
import type { ApiReply } from '@/api/request'
import { calledOff } from '@/api/tellFailure'
import { askQuestion } from '@/components/sheets/question'
import { outcomeOf } from '@/utils/failure'

const question = {
  text: '上次提交没有收到答复，可能已经成功。请先查看，以免重复。',
  confirmText: '再次提交',
}
const place = document.createElement('div')

/** While the question is open nothing is being sent. */
export const isAsking = ref(false)

async function mayDouble() {
  isAsking.value = true
  const isConfirmed = await askQuestion(question, place)
  isAsking.value = false
  return isConfirmed
}

/** What each request was about when its last try got no answer. */
const unanswered = new WeakMap<object, Set<string>>()

/** Some requests resolve whatever the server answers. Unlike a reply, a record with a `status` has no `errmsg`. */
function refuses(reply: unknown) {
  const { status, errmsg } = (reply ?? {}) as Partial<ApiReply>
  return errmsg !== undefined && status !== 0
}

/**
 * Sends what a second try would double. A try without an answer may have arrived all the same, and only the user
 * can tell: so the next one asks him first. Hand over the store's action itself where you can: then it is known in
 * every form that sends it, also after its dialog was closed. `subjectOf` names what is sent, such as the truck or
 * the order: nobody is asked about another one.
 */
export function useCreation<Args extends unknown[], Reply>(
  request: (...args: Args) => Promise<Reply>,
  subjectOf: (...args: Args) => unknown = () => '',
) {
  const subjects = unanswered.get(request) ?? new Set()
  unanswered.set(request, subjects)

  return async (...args: Args) => {
    const subject = String(subjectOf(...args))
    if (subjects.has(subject) && !(await mayDouble())) throw calledOff
    try {
      const reply = await request(...args)
      if (refuses(reply)) throw reply
      subjects.delete(subject)
      return reply
    } catch (failure) {
      const outcome = outcomeOf(failure)
      if (outcome === 'unanswered') subjects.add(subject)
      else if (outcome) subjects.delete(subject)
      throw failure
    }
  }
}
