const AI_BACK = 'aiBack'

/** Makes the result page's back arrow skip the check page. */
export const markTwoStepsBack = () => localStorage.setItem(AI_BACK, '1')

/** Reads the mark and removes it. */
export function takeStepsBack() {
  const isMarked = localStorage.getItem(AI_BACK) === '1'
  localStorage.removeItem(AI_BACK)
  return isMarked ? 2 : 1
}
