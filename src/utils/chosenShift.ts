import { roleValue } from './ownValue'

const shift = roleValue('work_type_pop')
const chosenAt = roleValue('work_type_pop_time')

/** No duty is as long: who hasn't gone off duty by then has begun his next one. */
const longestDuty = 16 * 60 * 60 * 1000

/** The shift that was chosen at going to work: "0" day, "1" night. None once that duty must be over. */
export const chosenShift = {
  get: () => (Date.now() - Number(chosenAt.get()) < longestDuty ? shift.get() : null),
  set(chosen: string) {
    shift.set(chosen)
    chosenAt.set(String(Date.now()))
  },
  remove() {
    shift.remove()
    chosenAt.remove()
  },
}
