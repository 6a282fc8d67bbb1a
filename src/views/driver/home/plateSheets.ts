// Imported on demand, to keep the keyboards and the order store out of the first page's bundle.
export { default as DriverEditCarPlate } from './DriverEditCarPlate.vue'
export { default as ScannedPlate } from './ScannedPlate.vue'
