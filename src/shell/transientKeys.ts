import {
  back_ticketManage,
  carHailingCreateOrderLOC,
  carHailingViewGoBack,
  FROM_STATISTICS,
  GO_BACK_PRO_VIEW,
} from '@/utils/local_key'

/** localStorage keys that pages pass to each other; they are removed at every start of the app. */
export const transientKeys = [
  GO_BACK_PRO_VIEW,
  FROM_STATISTICS,
  'carHailingOrderCount',
  'mapToOrderList',
  back_ticketManage,
  'calendarToWorkInfo',
  'workApprovalDetails',
  carHailingCreateOrderLOC,
  carHailingViewGoBack,
]
