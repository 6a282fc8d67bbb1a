/** Names of the browser's and the phone's storage keys that several areas share. */

// Browser store
export const Search_car_num_list = 'Search_car_num_list'
export const workType = 'workType'
export const show_work_day = 'show_work_day'
export const GO_BACK_PRO_VIEW = 'GO_BACK_PRO_VIEW'
export const GO_BACK_PRO_VIEW_TAB_STR = 'GO_BACK_PRO_VIEW_TAB_STR'
export const back_ticketManage = 'back_ticketManage'
export const FROM_STATISTICS = 'statisticsCustom'
export const ModGoBack = 'ModGoBack'
export const SIMULATION_ID = 'SIMULATION_ID'
export const WARE_ORDER_SN_2 = 'WARE_ORDER_SN_2'
export const SITE_ORDER_SN = 'SITE_ORDER_SN'
export const carHailingCreateOrderLOC = 'carHailingCreateOrderLOC'
export const carHailingViewGoBack = 'carHailingViewGoBack'
export const USER_CONFIG = 'USER_CONFIG'
export const TRV_IS_SITE_DIGGER = 'TRV_IS_SITE_DIGGER'
/** The boss whose machines an excavator administrator sees on the map of a site. */
export const TRV_DIGGER_BOSS_ID = 'TRV_DIGGER_BOSS_ID'
export const DIG_DRIVER_GO_WORK_CITY = 'DIG_DRIVER_GO_WORK_CITY'
export const DIG_DRIVER_OUT_CAR_PLATE_PREFIX = 'DIG_DRIVER_OUT_CAR_PLATE_PREFIX'

// Browser store, followed by "_" and the user's id
export const DIG_ON_SITE_TRANSPORT_MARK = 'DIG_ON_SITE_TRANSPORT_MARK'

// The phone's store
export const PHOTOS_TO_STAMP = 'PHOTOS_TO_STAMP'

// Both stores, followed by "_" and the place's id
export const WARE_ADMIN_PROJECT_CONFIG = 'WARE_ADMIN_PROJECT_CONFIG'
export const DMC_CUT = 'DMC_CUT'
export const IS_PLACE_WAGON = 'IS_PLACE_WAGON'

// The phone's store, followed by "_" and the site's id
export const MEMORY_STORAGE_OUT_SETTING = 'MEMORY_STORAGE_OUT_SETTING'
export const SMART_PLATE_SETTING = 'SMART_PLATE_SETTING'
export const CARD_SIGNING_RELEASE = 'CARD_SIGNING_RELEASE'
export const CARD_SIGNING_RELEASE_RECORD_REMARK = 'CARD_SIGNING_RELEASE_RECORD_REMARK'
export const IDENTIFY_PLATE = 'IDENTIFY_PLATE'
export const PROJECT_PRICE_LIST = 'PROJECT_PRICE_LIST'
export const OUT_HISTORY_CAR_PLATE = 'OUT_HISTORY_CAR_PLATE'

// The phone's store; only the native app writes it
export const ios_plate = 'ios_plate'
