import { sleep } from '@/utils/time'

/** Milliseconds that the release waits for a photo; from the tap on, since the user may hold the camera before it. */
const PHOTO_PATIENCE = 3000

interface OpenQuestion {
  answer: Promise<unknown>
  timeIsUp?: Promise<void>
}

/** Part of the order store: what was asked and may still change the order of the truck in hand. */
export const openQuestionsState = () => ({ openQuestions: [] as OpenQuestion[] })

type Questions = ReturnType<typeof openQuestionsState>

export const openQuestionsActions = {
  /**
   * Hand over whatever may change the order: the release waits for it, so many milliseconds from now at most. Less
   * will do for what doesn't change the price.
   */
  awaitAnswer(this: Questions, answer: Promise<unknown>, patience = 8000) {
    this.openQuestions.push({ answer: answer.catch(() => {}), timeIsUp: sleep(patience) })
  },
  awaitPhoto(this: Questions, photo: Promise<unknown>) {
    this.openQuestions.push({ answer: photo.catch(() => {}) })
  },
  /** Waits also for what an answer asks in turn. */
  async untilAnswered(this: Questions) {
    const photoTime = sleep(PHOTO_PATIENCE)
    for (const question of this.openQuestions) {
      // A camera that was cancelled may never answer: it holds up one tap at most.
      question.timeIsUp ??= photoTime
      await Promise.race([question.answer, question.timeIsUp])
    }
  },
}
