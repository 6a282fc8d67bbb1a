/** Arrives as 1, "1" or true; compare it with `is` and `isOn`. */
export type Switch = number | string | boolean

/** A count or an id, as a number or as text. */
type Numeric = number | string

/** What static/baseConfig.js sets: server addresses and optional features. */
export interface AppBaseConfig {
  PRO_api: string
  PRO_ware_api: string
  PRO_info_api: string
  /** Where the QR codes of tickets lead; a tester's own set-up has none. */
  infoUrl?: string
  /** This web app, as the outside world reaches it. */
  pageUrl: string
  /** Host of uploaded pictures, with a "/" at the end. */
  imgUrl: string
  /** Where a camera keeps its recordings; "{device}" stands for its name. */
  videoHost?: string
  /** Where the excavators' maps open while they have nothing to show, in GCJ-02 degrees. */
  diggerMapCenter: [lng: number, lat: number]
  /** Where Android phones download the app. */
  androidAppUrl?: string
  /** The app in Apple's store. */
  iosAppUrl?: string
  /** The app that navigates, in Apple's store. */
  iosMapAppUrl?: string
  /** The phone number of the customer service. */
  servicePhone?: string
  /** The IP address of both weighbridges in a material yard's local network. */
  yardScaleIp: string
  ENV_TYPE: 'other_API' | 'test37_API' | 'beforehand_API' | 'online_API'
  /** Sites whose entries must name a fleet, each with its main server. */
  fleetCheckSites?: { api: string; projectId: Numeric }[]
  isNewTrackApi: boolean
  /** Truck-hiring orders are offered. */
  isOnlineCar: boolean
  /** Hides the tracks of trucks. */
  isTrackPermission: boolean
  /** The site's camera takes the hopper photo before a release. */
  pickPhotoScan: boolean
  /** Trucks are released without a gatekeeper; the gate sets it for the selected site. */
  fullAutoScan: boolean
  amapKey: string
  amapSecret: string
  /** The map service's script, when it is not at its published address. */
  amapUrl?: string
  /** Photos on the site when a truck leaves. */
  isNewField?: boolean
  /** Loads in cubic metres or tons. */
  isNewCarSize?: boolean
  /** Prices per cubic metre and per ton. */
  isNewPrice?: boolean
}

/** One line that is stamped on a release photo; older records spell some members differently. */
export interface WatermarkItem {
  enabled?: Switch
  enable?: Switch
  /** 2: the picture in `base64`; else text. */
  type?: Numeric
  text?: string
  base64?: string
  x?: Numeric
  y?: Numeric
  size?: Numeric
  color?: string
  bgColor?: string
  bgcolor?: string
  radius?: Numeric
}

export interface SiteDevice {
  mode: 'approachCamera' | 'exitCamera' | 'approachBridge' | 'exitBridge'
  IP: string
}

/**
 * How a construction site works. Its boss edits it, the server keeps it as one JSON text, and
 * static/initProjectConfig.js holds the defaults. Optional members have none.
 */
export interface SiteConfig {
  printTemplate: {
    /** 1: tickets follow `checkedPrintData` and `printlist`; 0: the layout `print_type`. */
    definePrintTemplate: Switch
  }

  bucket: {
    /** 0: at most 2 hopper photos; else 5. */
    bucket_picture_setting: Switch
  }

  /** 0 off, 1 on, 2 required. */
  camera: {
    /** The hopper photo by the site's camera. */
    camera_setting: Switch
    /** The hopper photo by the phone. */
    extra_picture_setting: Switch
    watermark_setting: Switch
    on_site_photo: Switch
  }

  print: {
    /** Copies of a ticket; 0: none at release. */
    printCount: Numeric
    /** The fixed layout, 1 to 5. */
    print_type: Numeric
    printInCompany: Switch
    printInCaptain: Switch
    printCarhopper: Switch
    printDriver: Switch
    printInTime: Switch
    print_price_setting: Switch
    printOrderNum: Switch
    printLogo: Switch
    /** Label of each copy. */
    printAllot: Record<string, string>
    printRemark: Switch
    printCarStatus: Switch
    printSlagType: Switch
    printSoilType: Switch
    print_price: Switch
    print_hopper_status: Switch
    digger: Switch
    /** Reprints name the user who printed them. */
    print_fill_open?: Switch
  }

  /** A truck that drives less than `abnormalDistance` km in `searchTime` hours is marked. */
  track?: {
    searchTime: Numeric
    abnormalDistance: Numeric
  }

  in_out: {
    effectSite: string
    /** Put in front of plates that are typed by hand. */
    belongArea: string
    carPlate_list: string[]
    /** The user chooses the number of copies at each release. */
    show_print_num: Switch
    /** The fleet is required at exit. */
    car_company: Switch
    choice_driver_setting: Switch
    auto_camera_pic: Switch
    /** 1: trucks are scanned at exit; 2: at entry and exit. */
    scan_times_setting: Switch
    /** With two scans, 1: the app decides between entry and exit; 2: the user. */
    changeInOrOut: Switch
    /** Hopper sizes offered, in cubic metres. */
    carhopperList: string[]
    /** Units offered: "1" cubic metres, "2" tons. */
    priceTonsChecked: string[]
    showCarhopperStatus: Switch
    /** 1: only fleets that the site added are offered; else the truck's own fleet is looked up. */
    add_motorcade: Switch
    show_weight: Switch
    logoUrl: string
    isDigger: Switch
    /** Minutes within which a second release of a truck is marked. */
    timein: Numeric
    /** 1 off, 2 on: each device then has its own switch. */
    automatic_release: Switch
    /** Asks where the muck is dumped. */
    slag_type: Switch
    soil_type: Switch
    motorcade_type: Switch
    /** An exit is linked to the loading order of an excavator. */
    link_digger: Switch
    /** No release while the plate differs from the one of the loading order. */
    plateConsistent: Switch
    /** The fleet is chosen from a list of cards. */
    selectCarType: Switch
    /** The gate takes a photo, and the plate is typed. */
    isCameraInOut: Switch
    diyContentSwitch: Switch
    /** The truck owner's fleet becomes the order's. */
    auto_related_captain: Switch
    /** Like `isCameraInOut`, for plates of Hong Kong. */
    isHK?: Switch
    /** The native app links the site's devices; else the page does. */
    isSocket?: Switch
    /** A dumping site must be chosen; "自倒" is not offered. */
    SelfDump?: Switch
    orderSignature?: Switch
    /** 0: orders without excavator data are not marked. */
    link_digger_data?: Switch
    /** The forms show the price. */
    checkedPrice?: Switch
    /** Excavators are managed through loading orders. */
    diggerManage?: Switch
    signCardWatermark?: { enable?: Switch; items?: Record<string, WatermarkItem> }
    releasePhotoWithoutWatermark?: Switch
    saveReleasePhotoToAlbum?: Switch
  }

  /** Which entries the settings of the site have. */
  switch: {
    price_type: Switch
    slag_type: Switch
    soil_type: Switch
    motorcade_type: Switch
    digger_type: Switch
  }

  work: {
    /** The shift is chosen before going to work. */
    showWorkType: Switch
    /** 1: nobody goes to work more than 2 km from the site; 0: the phone only warns. */
    flatternDistance: Switch
    /** The boss approves deletions. */
    applyForDeletion: Switch
    /** The boss approves how abnormal orders are handled. */
    auditAbnormal: Switch
    allowCarTrack: Switch
    /** Site id → the administrators who see the map on order pages. */
    selectAdminList: Record<string, Numeric[]>
    addMuckPlace: Switch
    filterAb: Switch
    /** The boss approves changes of released orders. */
    editProjectInfo?: Switch
  }

  /** Copy → the columns of the site's own ticket layout. */
  checkedPrintData?: Record<string, string[]>
  /** Copy → the labels of its columns. */
  printlist?: Record<string, { key: string; title: string; customField?: string }[]>
  /** Cameras and weighbridges in the site's network. */
  equipConfig?: SiteDevice[]
  /** With `plateConfig` 1 these trucks, or all when there are none, are followed to the unloading site. */
  plateConfigList?: { plateConfig?: Switch; plateList?: string[] }
}
