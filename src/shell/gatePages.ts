/** The routes that must open offline. For people at a gate they are prefetched after the first page. */
export const gatePages = [
  'siteAdminHome',
  'SiteCarDriverHome',
  'scan',
  'SiteCarDriverScan',
  'scanIn',
  'scanOut',
  'SiteCarDriverScanOut',
  'ScanOutSignatureNew',
  'orderList',
  'orderModify',
]

/** The offline routes of an excavator driver. */
export const excavatorPages = [
  'digMachineHome',
  'digMachineProjectView',
  'digMachineLoadingConfig',
  'digMachineOrderInfo',
  'DigMachineWork',
]

/** The offline routes of a material yard's administrator. */
export const yardPages = [
  'warehouseAdmin',
  'warehouseScan1',
  'warehouseScanIn',
  'warehouseScanOut',
  'warehouseScanInReplenish',
  'warehouseScanOutReplenish',
  'offlineOrder',
  'wareOrderDetail',
]
