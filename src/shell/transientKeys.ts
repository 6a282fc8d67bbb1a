import {
  back_ticketManage,
  carHailingCreateOrderLOC,
  carHailingViewGoBack,
  FROM_STATISTICS,
  GO_BACK_OIL_HOME,
  GO_BACK_OIL_VIEW,
  GO_BACK_PRO_VIEW,
} from '@/utils/local_key'

/** What pages hand to each other within a visit; a new start knows nothing of it. */
export const transientKeys = [
  GO_BACK_PRO_VIEW,
  GO_BACK_OIL_VIEW,
  GO_BACK_OIL_HOME,
  'refreshFlag',
  FROM_STATISTICS,
  'carHailingOrderCount',
  'mapToOrderList',
  'toMapInfo',
  'DIY_Date_Back',
  'boxScrollTop',
  back_ticketManage,
  'calendarToWorkInfo',
  'workApprovalDetails',
  carHailingCreateOrderLOC,
  carHailingViewGoBack,
]
