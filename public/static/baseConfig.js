// Where this deployment finds its servers, and which optional features it has.
// The app reads this file at every start: after an edit, reload the page. No new build is needed.
{
  // The servers to use: 'other_API', 'test37_API', 'beforehand_API' or 'online_API'.
  const ENV_TYPE = 'online_API'

  // The region whose own features are on: 'hangzhou', or '' for none.
  const area = 'hangzhou'

  // Addresses, without a "/" at the end:
  //   PRO_api       the main server
  //   PRO_ware_api  the material yards' server
  //   PRO_info_api  the account server
  //   infoUrl       where the QR codes of tickets and the download links lead
  //   pageUrl       this web app, as the outside world reaches it
  const servers = {
    // a tester's own machine; its tickets lead nowhere
    other_API: {
      PRO_api: 'http://192.168.1.10:8080',
      PRO_ware_api: 'https://ware.test.example.com',
      PRO_info_api: 'https://info.test.example.com',
      pageUrl: 'https://app.test.example.com',
    },
    // test
    test37_API: {
      PRO_api: 'https://api.test.example.com',
      PRO_ware_api: 'https://ware.test.example.com',
      PRO_info_api: 'https://info.test.example.com',
      infoUrl: 'https://ticket.test.example.com',
      pageUrl: 'https://app.test.example.com',
    },
    // the last check before production
    beforehand_API: {
      PRO_api: 'https://api.pre.example.com',
      PRO_ware_api: 'https://ware.example.com',
      PRO_info_api: 'https://info.pre.example.com',
      infoUrl: 'https://ticket.example.com',
      pageUrl: 'https://app.pre.example.com',
    },
    // production
    online_API: {
      PRO_api: 'https://api.example.com',
      PRO_ware_api: 'https://ware.example.com',
      PRO_info_api: 'https://info.example.com',
      infoUrl: 'https://ticket.example.com',
      pageUrl: 'https://app.example.com',
    },
  }

  // Templates of the video monitoring, for live pictures and recordings.
  const videoTemp = {
    test: { live: '', rec: '' },
    production: { live: '', rec: '' },
  }

  const regions = {
    hangzhou: {
      isNewField: true, // photos on the site when a truck leaves
      isNewCarSize: true, // loads in cubic metres or tons
      isNewPrice: true, // prices per cubic metre and per ton
    },
  }

  const chosen = servers[ENV_TYPE]

  window.AppBaseConfig = {
    ...chosen,
    DEV_api: chosen.PRO_api,
    DEV_ware_api: chosen.PRO_ware_api,
    DEV_info_api: chosen.PRO_info_api,

    // Where uploaded pictures are shown from, with a "/" at the end.
    imgUrl: 'https://img.example.com/',

    // Where an excavator's camera keeps its recordings. The app puts the camera's name in place of {device}.
    videoHost: 'https://{device}.video.example.com',

    // Where the excavators' maps open while they have nothing to show: longitude and latitude (GCJ-02).
    diggerMapCenter: [114.0579, 22.5431],

    // Where invited people download the native app: the Android package, and the page in Apple's store.
    androidAppUrl: '',
    iosAppUrl: '',

    // The page in Apple's store of the map app that leads drivers to the points of a task.
    iosMapAppUrl: 'https://store.example.com/map-app',

    // The phone number of the customer service, shown with the help; '' for none.
    servicePhone: '',

    // The address of both weighbridges in the network of every material yard.
    yardScaleIp: '192.168.1.200',

    // Sites whose entries are shown as abnormal when they name no fleet. Put a site's id in place of the 0.
    fleetCheckSites: [
      { api: servers.test37_API.PRO_api, projectId: 0 },
      { api: servers.beforehand_API.PRO_api, projectId: 0 },
      { api: servers.online_API.PRO_api, projectId: 0 },
    ],

    ENV_TYPE,
    videoTemp: ENV_TYPE === 'test37_API' ? videoTemp.test : videoTemp.production,

    isNewTrackApi: true, // the new way to ask for a truck's track
    isOnlineCar: false, // fleets can be hired for transports
    isTrackPermission: true, // hides the tracks of trucks
    pickPhotoScan: false, // the site's camera takes the hopper photo at each release

    // Set by the app while it runs.
    fullAutoScan: false,
    amapKey: '',
    amapSecret: '',

    ...regions[area],
  }
}
