// All that the shell does with the stores of single roles. It comes after the first page: see `withRoleWork`.
export { restoreExcavatorShift } from './excavatorShift'
export { takeOverHiddenScan } from './hiddenScan'
export { picToText, voiceToText } from './plateFound'
export { getWeight } from './scales'
export { appActivity } from './tiltSensor'
