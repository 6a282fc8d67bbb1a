// How a construction site works until its boss decides otherwise. A new site starts with this record,
// and it fills the gaps in the records of older sites. 0 is off and 1 is on where nothing else is said.
// (The global's name is misspelt on purpose: the app looks for it like this.)
window.initProjectConifg = {
  printTemplate: {
    definePrintTemplate: 0, // 1: tickets have the site's own layout
  },

  bucket: {
    bucket_picture_setting: 0, // hopper photos of an order; 0: at most 2, else: at most 5
  },

  // Photos at the gate. 0: off, 1: on, 2: required
  camera: {
    camera_setting: 0, // hopper photo by the site's camera
    extra_picture_setting: 2, // hopper photo by the phone
    watermark_setting: 0,
    on_site_photo: 1,
  },

  // Tickets: how many, and what stands on them
  print: {
    printCount: 2, // copies; 0: none at release
    print_type: 3, // layout, 1 to 5
    printInCompany: 1,
    printInCaptain: 1,
    printCarhopper: 1,
    printDriver: 0,
    printInTime: 1,
    print_price_setting: 1,
    printOrderNum: 0,
    printLogo: 0,
    printAllot: {},
    printRemark: 0,
    printCarStatus: 0,
    printSlagType: 1,
    printSoilType: 1,
    print_price: 1,
    print_hopper_status: 0,
    digger: 0,
  },

  // Trucks whose track is too short for its time are marked
  track: {
    searchTime: 2, // hours, 1 to 5
    abnormalDistance: 10, // kilometres, 5 to 50
  },

  // The gate: what is asked when a truck comes and goes
  in_out: {
    effectSite: 'current',
    belongArea: '鄂A', // put in front of plates that are typed by hand
    carPlate_list: ['鄂A', '沪A'],
    show_print_num: 1,
    car_company: 1,
    choice_driver_setting: 0,
    auto_camera_pic: 0,
    scan_times_setting: 1, // 1: trucks are scanned when they leave, 2: also when they come
    changeInOrOut: 1, // with two scans; 1: the app knows which one it is, 2: the user chooses
    carhopperList: ['10.6', '11.6', '18', '20'], // cubic metres
    priceTonsChecked: ['1', '2'], // units; 1: cubic metres, 2: tons
    showCarhopperStatus: 0,
    add_motorcade: 1,
    show_weight: 0,
    logoUrl: '',
    isDigger: 0,
    timein: '30', // minutes, 5 to 30: a truck released again within them is marked
    automatic_release: 1, // 1: off, 2: on
    slag_type: 1,
    soil_type: 1,
    motorcade_type: 1,
    link_digger: 0,
    plateConsistent: 0,
    selectCarType: 0,
    isCameraInOut: 0,
    diyContentSwitch: 0,
    auto_related_captain: 0,
  },

  // Entries of the site's settings page
  switch: {
    price_type: 1,
    slag_type: 1,
    soil_type: 1,
    motorcade_type: 1,
    digger_type: 0,
  },

  // Going to work, and what the boss has to approve
  work: {
    showWorkType: 1,
    flatternDistance: 0,
    applyForDeletion: 0,
    auditAbnormal: 0,
    allowCarTrack: 0,
    selectAdminList: {},
    addMuckPlace: 1,
    filterAb: 0,
  },
}
