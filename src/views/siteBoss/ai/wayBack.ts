const AI_BACK = 'aiBack'

/** The result's back arrow is to pass the check page by. */
export const markTwoStepsBack = () => localStorage.setItem(AI_BACK, '1')

/** Uses the mark up. */
export function takeStepsBack() {
  const isMarked = localStorage.getItem(AI_BACK) === '1'
  localStorage.removeItem(AI_BACK)
  return isMarked ? 2 : 1
}
