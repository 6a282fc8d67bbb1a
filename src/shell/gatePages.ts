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
