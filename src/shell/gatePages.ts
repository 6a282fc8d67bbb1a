/** The routes that open without a network: their pages are fetched right after the first one. */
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

/** The same for an excavator driver. Nobody else fetches them. */
export const excavatorPages = [
  'digMachineHome',
  'digMachineProjectView',
  'digMachineLoadingConfig',
  'digMachineOrderInfo',
  'DigMachineWork',
]

/** The same for the administrator of a material yard. */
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
