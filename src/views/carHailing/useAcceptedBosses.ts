import { useRows } from '@/composables/useRows'
import { useCarHailingStore } from '@/store/carHailing'

/** The fleet bosses of an order with their releases; `AcceptedBosses` draws them. */
export const useAcceptedBosses = (taskSn: () => string) =>
  useRows(() => useCarHailingStore().AC_carHailing_getCarBossOrder({ taskSn: taskSn() }), { subject: taskSn })
