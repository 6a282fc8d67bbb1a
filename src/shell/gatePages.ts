/** The routes that open without a network: for those who work at a gate, they are fetched after the first page. */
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

/** The same for an excavator driver. */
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
