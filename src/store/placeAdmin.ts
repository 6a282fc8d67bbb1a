import { defineStore } from 'pinia'
import { placeAdminApi } from '@/api/endpoints/placeAdmin'
import { passThrough } from './passThrough'

export const usePlaceAdminStore = defineStore('placeAdmin', {
  actions: {
    AC_Place_getListByOwnMobile: passThrough(placeAdminApi.getListByOwnMobile),
  },
})
