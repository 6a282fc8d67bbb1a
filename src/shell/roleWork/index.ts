// The shell code that needs role-specific stores. It is loaded after the first page: see `withRoleWork`.
export { finishExitPhotos } from '@/store/order/exitPhotos'
export { restoreExcavatorShift } from './excavatorShift'
export { takeOverHiddenScan } from './hiddenScan'
export { picToText, voiceToText } from './plateFound'
export { getWeight } from './scales'
export { appActivity } from './tiltSensor'
