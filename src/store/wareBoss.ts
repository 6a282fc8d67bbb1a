import { defineStore } from 'pinia'

export const useWareBossStore = defineStore('wareBoss', {
  state: () => ({
    bossPhone: '',
  }),

  actions: {
    Get_WREA_Boss_Phone(mobile: string) {
      this.bossPhone = mobile
    },
  },
})
