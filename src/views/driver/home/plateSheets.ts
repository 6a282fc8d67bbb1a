// Keyboards and the order store are not part of the first page.
export { default as DriverEditCarPlate } from './DriverEditCarPlate.vue'
export { default as ScannedPlate } from './ScannedPlate.vue'
