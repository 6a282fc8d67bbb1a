import type { ApiReply } from '@/api/request'
import { useCreation } from '@/composables/useCreation'
import { asker } from '@/store/asker'
import { useCommonStore } from '@/store/common'

/** Asks the boss to change a place: a site (`projectType` 1), a fuel station (2) or a dumping site (3). */
export const usePlaceRequest = <Change extends object>(
  projectType: 1 | 2 | 3,
  ask: (change: Change) => Promise<ApiReply>,
) =>
  useCreation(`placeRequest_${projectType}`, {
    async send(change: Change) {
      const reply = await ask(change)
      if (reply.status !== 0) throw reply
    },
    newest: async () =>
      (await useCommonStore().AC_getInfoListByUser({ ...asker(), projectType, isDispose: 0 })).data,
    // Whatever is new among the user's own requests.
    isIt: () => true,
    earlier: { idOf: ({ id }) => id },
  })
