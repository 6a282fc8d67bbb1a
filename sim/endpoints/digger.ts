import type { Endpoints } from './table.ts'

export const diggerEndpoints: Endpoints = {
  '/diggerapi/digger/getUserAttendanceStatus': () => null,
  '/diggerapi/digger/getConfig': () => ({}),
}
