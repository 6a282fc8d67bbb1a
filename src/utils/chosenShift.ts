import { roleValue } from './ownValue'

/** The shift that was chosen at going to work: "0" day, "1" night. */
export const chosenShift = roleValue('work_type_pop')
