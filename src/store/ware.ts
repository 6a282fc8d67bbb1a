import { defineStore } from 'pinia'
import { wareApi } from '@/api/endpoints/ware'
import { passThrough } from './passThrough'

export const useWareStore = defineStore('ware', {
  actions: {
    AC_getWareUserList: passThrough(wareApi.userList),
    AC_ware_addUserToProject: passThrough(wareApi.addUserToProject),
    AC_ware_deleteUserFromProject: passThrough(wareApi.deleteUserFromProject),
    AC_ware_wareCountMaterialCalendarOrderCount: passThrough(wareApi.materialCalendarOrderCount),
  },
})
