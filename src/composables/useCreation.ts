import { calledOff } from '@/api/tellFailure'
import { askQuestion } from '@/components/sheets/question'
import { outcomeOf } from '@/utils/failure'

const question = {
  text: '上次提交没有收到答复，可能已经成功。请先查看，以免重复。',
  confirmText: '再次提交',
}
const place = document.createElement('div')

/** The requests whose last try got no answer. */
const unanswered = new WeakSet<object>()

/**
 * Sends what a second try would double. A try without an answer may have arrived all the same, and only the user
 * can tell: so the next one asks him first. Hand over the store's action itself where you can: then it is known in
 * every form that sends it, also after its dialog was closed.
 */
export const useCreation =
  <Args extends unknown[], Reply>(request: (...args: Args) => Promise<Reply>) =>
  async (...args: Args) => {
    if (unanswered.has(request) && !(await askQuestion(question, place))) throw calledOff
    try {
      const reply = await request(...args)
      unanswered.delete(request)
      return reply
    } catch (failure) {
      const outcome = outcomeOf(failure)
      if (outcome === 'unanswered') unanswered.add(request)
      else if (outcome) unanswered.delete(request)
      throw failure
    }
  }
