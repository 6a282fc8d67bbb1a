import type { Id } from '@/utils/loose'
import type { SiteOrder } from './order'
import { get, post, type PagedList } from '@/api/request'

/** What records tell of the people in them. */
export interface Contact {
  id?: Id
  username?: string
  mobile?: string
  avatar?: string
}

interface Titled {
  id?: Id
  title?: string
}

/** Somebody in a staff list. In some lists the person is a record of his own. */
export interface StaffRecord extends Contact {
  id: Id
  user_id?: Id
  driver_user?: Contact | null
  captain_user?: Contact | null
  driver?: Contact | null
  /** 4: not registered yet */
  status?: Id
  /** The truck that he is working with. */
  working_plate?: string
}

/** What waits for the user's decision at a place; `all` counts everything in a role. */
export interface PendingCount {
  all?: Id
  info?: Id
  approval?: Id
  order_update?: Id
  truckPendingCount?: Id
}

/** All of a role, and by the id of each place. */
export type RolePendingCount = PendingCount & Record<number, PendingCount>

/** Somebody asks for a role under a boss or at a place. */
export interface JoinApplication {
  id: Id
  /** 0 and 1 waiting, 2 agreed, 3 refused, 4 in review, 5 expired */
  status?: Id
  user?: Contact
  user_related?: Contact
  /** The role applied for. */
  user_role?: Titled
  userrole_id_FK?: Id
  /** Who decides, in turn. */
  approval_step?: { user?: Contact }[]
  building_project?: Titled | null
  oil_project?: Titled | null
  material_project?: Titled | null
  muck_place?: (Titled & { user?: Contact }) | null
  building_project_new?: Titled[]
  /** 0 without a site. */
  project_id_FK?: Id
  notes?: string
  create_time?: string
  /** Where it was made: "app", "web", "userback" or the back office. */
  from?: string
}

/** What can be changed about a site, a fuel station or a dumping site. */
export interface PlaceValues {
  title?: string
  area?: string
  address?: string
  cityPath?: string
  lng?: Id
  lat?: Id
  /** Of a site. */
  dumperCompanyId?: Id
  dumperCompanyName?: string
  /** Of a fuel station. */
  manageCompany?: Id
  manageCompanyName?: string
  /** Of a dumping site. */
  dumper_company?: string
  dumper_company_id_FK?: Id
}

/** An administrator asks to change what is known of his place. */
export interface ChangeRequest {
  id: Id
  /** 0 waiting, 2 agreed, 3 refused, 4 expired */
  status?: Id
  user?: Contact
  auditor?: Contact
  create_time?: string
  project_id_FK?: Id
  buildingproject?: Titled
  oilproject?: Titled
  muck_place_project?: Titled
  detail?: { before?: PlaceValues; after?: PlaceValues }
  /** The place as it would be. */
  info?: PlaceValues
}

/** Whom an applicant found by a mobile number, and where he may apply. */
export interface BossWithPlaces {
  username?: string
  buildingproject?: { id: Id; title: string }[]
  /** 0: the applicant chooses the sites. */
  show_project_switch?: Id
}

export interface Company {
  id: Id
  title: string
}

/** A fleet boss's trucks, or those that have worked at a site in a period. */
interface CarListQuery {
  projectId?: Id
  teamUserId?: Id
  noProjectId?: 1
  roleId?: Id
  groupId?: Id
  startDate?: string
  endDate?: string
  /** Only those that this driver has let out. */
  driverOutId?: Id
}

export interface ListedCar {
  car_plate_number: string
  /** Its trips. */
  quantity?: Id
}

/** A point of a truck's way. */
export interface TrackPoint {
  /** Both in 1/600000 degree. */
  lon: Id
  lat: Id
  gtm: string
}

export interface TrackQuery {
  /** The plate. */
  vclN: string
  /** "YYYY-MM-DD HH:mm:ss", as `qryEtm`. */
  qryBtm: string
  qryEtm: string
  projectId?: Id
  orderSn?: string
}

/** Beside the points. */
interface TrackSummary {
  /** Kilometres. */
  distance?: Id
  /** 1: positions may be shown. */
  trail_switch?: Id
}

type TrackData = { status?: Id; result?: TrackPoint[] } | null

/** How a truck was unloaded, as its driver reported it. */
export interface DriverUnloading {
  create_time?: string
  finish_time?: string
  nickname?: string
  addr?: string
  /** Picture paths, joined by commas. */
  img?: string
  muckplace?: string
  is_out_range?: Id
  /** Metres. */
  out_range_distance?: Id
  lat?: Id
  lng?: Id
}

/** The loads of one muck type, by truck and then by dumping place. */
export interface MuckTypeCount {
  mucktype?: string
  /** Trips, cubic metres and tons. */
  total?: Id
  muck_total?: Id
  muck_weight_total?: Id
  child?: { car_plate_number: string; child?: PlaceCount[] }[]
}

export interface PlaceCount {
  muckplace?: string
  total: Id
}

/** A truck with its trips. */
export interface PlateCount {
  plateNumber?: string
  car_plate_number?: string
  orderCount?: Id
  count?: Id
  total?: Id
}

/** The trips of one day, by shift. */
export interface ShiftCounts {
  date: string
  /** The day before with orders; empty without one. */
  nextDate?: string
  day?: { dayCount?: Id; dayCaptainCount?: Id; dayCarCount?: Id; dayList?: PlateCount[] }
  night?: { nightCount?: Id; nightCaptainCount?: Id; nightCarCount?: Id; nightList?: PlateCount[] }
}

/** What the custom statistics can be limited to. */
export interface StatisticsOptions {
  managerList?: { user_id_FK: Id; ManagerName?: string }[]
  carList?: Titled[]
  muckPlaceList?: Titled[]
  muckTypeList?: Titled[]
  carhopperList?: { carhopper?: string }[]
}

/** Trips in steps: plate, driver, destination, muck type. */
export type PlateTrips = Record<string, Record<string, Record<string, Record<string, Id>>>>

export interface CarGroupCount {
  id?: Id
  car_group_name?: string
  count?: Id
  cars?: PlateTrips
}

/** A truck of a fleet. The servers name its group in any of three ways. */
/** One fleet boss on one truck-hiring order. */
export interface HiredFleet {
  task_sn: string
  boss_id_FK: Id
}

/** A choice that was taken back is a blank. */
export interface HiredOrderFilter {
  startTime?: string
  endTime?: string
  /** "0" all, "1" settled, "-1" open */
  finance_status?: string
  group?: string
  car_company_id_FK?: string
  car_plate_number_arr?: string[]
}

/** A release of a hired truck. */
export interface HiredOrder extends Pick<
  SiteOrder,
  'order_sn' | 'out_img_path' | 'muckplace_id_FK' | 'finish_time'
> {
  /** 1 settled, 0 open */
  finance?: Id
  muckplace_related?: Titled
  muck_type_related?: Titled
  car_group_map_global_by_number?: Pick<FleetCar, 'group_related'>
}

export interface FleetCar {
  id?: Id
  car_plate_number: string
  car_group_id_FK?: Id
  group?: { id?: Id; car_group_name?: string }
  group_related?: { id?: Id; car_group_name?: string }
}

interface CarGroups {
  car_count?: Id
  group_count?: Id
  car_company?: string
  data?: { text: string; value: Id; cars_count?: Id }[]
}

export interface ExportRecord {
  id: Id
  title: string
  file: string
  user?: Contact
  project?: Titled
  create_time?: string
}

export interface AccountReply {
  /** 200 succeeds. */
  response_code?: Id
  msg?: string
}

interface SmsRequest {
  mobile: string
  type: 'login' | 'logout'
}

interface Decision {
  userId: Id
  roleId: Id
  approvalId: Id
  /** 2 agrees, 3 refuses. */
  approvalStatus: 2 | 3
  remark: string
}

/** The boss's answer to a change request, with the values that were asked for. */
export interface ChangeDecision {
  /** 2 agrees, 3 refuses. */
  status: 2 | 3
  /** The request. */
  id: Id
  userId: Id
  projectId?: Id
  title?: string
  lat?: Id
  cityPath?: string
  address?: string
}

interface PendingQuery {
  userId: Id
  roleId: Id
  projectId?: Id
  isDispose: 0
}

interface Period {
  startDate: string
  endDate: string
}

interface FleetPeriod {
  start_date: string
  end_date: string
  team_id: 1
  work_type: Id
  roleId: Id
}

const infoServer = { urlType: 'info_API' } as const

export const commonApi = {
  appConfig: post('/api/app/config', { timeout: 5000 })<
    object,
    { amap?: { web_key?: string; web_sert?: string } } | null
  >,

  findMoreInf: post('/terravo/api/user/findMoreInf', infoServer)<
    { userId: Id },
    { name?: string; username?: string; avatar?: string } | null,
    AccountReply
  >,
  modifyMoreInf: post('/terravo/api/user/modifyMoreInf', infoServer)<
    { userId: Id; name?: string; avatar?: string },
    unknown,
    AccountReply
  >,
  resetPassword: post('/terravo/api/user/resetPassword', infoServer)<
    { userId: Id; oldPwd: string; newPwd: string },
    unknown,
    AccountReply
  >,
  /** `mobile` is the new number and `newMobile` the current one. */
  modifyMobile: post('/terravo/api/user/modifyMobile', infoServer)<
    { mobile: string; newMobile: string },
    unknown,
    AccountReply
  >,
  /** Status 0: the number is registered, -4: it is not. */
  isRegister: post('/api/user/isRegister')<{ mobile: string }>,
  sendSms: post('/api/sms/send')<SmsRequest>,
  smsVerify: post('/api/sms/verify')<SmsRequest & { code: string; getData?: '0' }>,
  driverInfo: post('/api/trucking/driverInfo')<object, { auths?: unknown; payee?: unknown } | null>,

  userList: post('/api/user/userList')<{ projectId: Id; roleId: Id; getDriverId?: 1 }, StaffRecord[] | null>,
  oilUserList: post('/oilapi/OilProject/getRoleListByProjectId')<
    { userId: Id; projectId: Id; checkRoleId: string },
    StaffRecord[]
  >,
  addUserToProject: post('/api/user/addUserToProject')<{
    mobile: string
    name: string
    roleId: string
    projectId: Id
  }>,
  deleteUserFromProject: post('/api/user/deleteUserFromProject')<{
    deleteUserId: Id
    projectId: Id
    roleId: Id
  }>,
  operatedDriver: post('/api/driver/operatedDriver')<{ userId: Id; roleId: Id; mobile: string }>,
  captainDriverList: post('/api/driver/captainDriverList')<
    { userId: Id; keyword?: string; workType?: '' | '1' | '2' },
    StaffRecord[],
    { count?: { total?: Id; working?: Id } }
  >,
  addDiggerPersonnel: post('/diggerapi/digger/addDriver')<{ userId: Id; roleId: Id; mobile: string }>,
  operatedDiggerItem: post('/diggerapi/digger/deletedDriver')<{ id: Id; userId: Id; roleId: Id; status: -1 }>,
  diggerPersonnelList: post('/diggerapi/digger/driverList')<object>,

  /** The sites of the boss with that number; status -1 when nobody has it. */
  getListByOwnMobile: post('/api/project/getListByOwnMobile')<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,
  apply: post('/api/approval/apply')<{
    mobile: string
    userId: Id
    remark?: string
    /** Sites joined by ","; empty without any. */
    projectId?: Id
    /** 2 follows an invitation. */
    approvalSource: 1 | 2
    roleId: Id
    driverApplyProject?: 1
  }>,
  applylist: post('/api/approval/list_new')<PendingQuery, JoinApplication[]>,
  listByUser: post('/api/approval/listByUserNew')<PendingQuery, JoinApplication[]>,
  applyaudit: post('/api/approval/audit')<Decision>,
  /** `projectIds` joined by ","; empty on a refusal. */
  bossCheckProjectAudit: post('/api/approval/bossCheckProjectAudit')<Decision & { projectIds: string }>,
  getProjectByApproval: post('/api/approval/getProjectByApproval')<
    { bossId: Id; managerId: Id; title: string; managerRoleId: Id },
    Company[]
  >,
  /** `projectType`: 1 site, 2 fuel station, 4 dumping site. */
  getInfoList: post('/api/approval/getInfoList')<PendingQuery & { projectType?: 1 | 2 | 4 }, ChangeRequest[]>,
  /** `projectType`: 1 site, 2 fuel station, 3 dumping site. */
  getInfoListByUser: post('/api/approval/getInfoListByUser')<
    PendingQuery & { projectType: 1 | 2 | 3 },
    ChangeRequest[]
  >,
  getAuditInfo: post('/api/approval/getAuditInfo')<{ userId: Id; id: Id }, ChangeRequest | null>,
  auditModifyProject: post('/api/project/auditModifyProject')<
    ChangeDecision & { lng?: Id; dumperCompany?: Id }
  >,
  getPendingList: post('/api/approval/getPendingList')<object>,
  /** `detail` is told by role and then, in most roles, by place. */
  getPendingCount: post('/api/approval/getPendingCountNew')<
    { userId: Id; roleId: Id },
    { detail?: Record<Id, RolePendingCount> } | null
  >,

  companyList: post('/api/company/list', { isCancelToken: true })<
    { keyword: string; isPage: 1; page: number; pageSize?: number },
    PagedList<Company>
  >,
  companyAdd: post('/api/company/add')<{ title: string }>,

  getCategorize: post('/api/user/getCategorize')<
    { roleId: Id },
    { title: string; problem?: { id: Id; title: string }[] }[]
  >,
  /** `content` is markup. */
  getProblemById: post('/api/user/getProblemById')<{ id: Id }, { title?: string; content?: string } | null>,
  problemList: post('/api/user/problemList')<object>,
  problemTypeAll: post('/api/user/problemTypeAll')<object>,

  ossAccessToken: post('/api/uploader/accessToken')<
    void,
    { Credentials?: { AccessKeyId: string; AccessKeySecret: string; SecurityToken: string } } | null
  >,
  getUploadParams: post('/api/uploader/getUploadParams')<
    object,
    { policy?: string; signature?: string; accessKeyId?: string } | null
  >,
  uploadExcel: post('/api/order/uploadExcel')<
    Period & { userId: Id; file: string; title: string; createTime: string; projectId: Id; roleId: Id }
  >,
  getUploadExcelList: post('/api/order/getUploadExcelList')<
    { userId: Id; page: number; pageSize: number; projectId: Id; roleId: Id },
    PagedList<ExportRecord>
  >,
  getShortUrl: post('/api/url/getShortUrl')<object>,

  carCountList: post('/api/car/carCountList')<object, SiteOrder[]>,
  getOrderBySn: post('/api/order/getOrderBySn')<object>,
  /** The order of the same truck before or after the given time. */
  getNearOrder: post('/api/car/getNearOrder')<
    { projectId: Id; carPlateNumber: string; finishTime: string; near: 'last' | 'next'; normal: '0' },
    SiteOrder[]
  >,
  unloading: get('/api/car/unloading')<{ orderSn: string }, DriverUnloading | null>,
  calendarOrderCount: post('/api/count/calendarOrderCount')<
    Period & { projectId?: Id; roleId: Id; driverId?: Id; captainId?: Id; plateNumber?: string },
    { date: string; orderAmount: Id }[]
  >,
  countByCarPlaceTypeNew: post('/api/car/countByCarPlaceTypeNew')<
    Period & { projectId: Id; workType: Id; roleId?: Id },
    MuckTypeCount[]
  >,
  orderStatisticsByProjectId: post('/api/report/orderStatisticsByProjectId')<
    { userId: Id; projectId: Id; startDate: string; workType: Id },
    ShiftCounts | null
  >,
  groupByCarAndPlace: post('/api/report/groupByCarAndPlace')<
    Period & { roleId: Id; projectId: Id; workType: Id },
    Record<string, PlaceCount[]>
  >,
  orderStatisticsFilterBox: get('/api/order/orderStatisticsFilterBox')<{ projectId: Id }, StatisticsOptions>,
  orderStatistics: get('/api/order/orderStatistics')<object, PlateCount[]>,
  orderStatisticsDetail: get('/api/order/orderStatisticsDetail')<object>,

  /** Lists groups with `is_group` 1, else plates. */
  orderStatistic: post('/api/carteam/orderStatistic')<
    FleetPeriod & { is_group: 0 | 1; car_plate_number?: string; group_id?: Id },
    { list?: CarGroupCount[] | PlateTrips; total?: Id }
  >,
  orderStatisticNew: post('/api/carteam/orderStatisticNew')<
    FleetPeriod & { is_group: 1; project_id: Id },
    { list?: CarGroupCount[]; total?: Id }
  >,
  carGroupList: post('/api/carteam/carGroupList')<{ is_dropdown: 1; projectId: Id }, CarGroups>,
  projectCarOrderStatistic: post('/api/carteam/projectCarOrderStatistic')<
    FleetPeriod & { project_id: Id },
    (SiteOrder & { total: Id })[]
  >,
  getCarTeam: post('/api/carteam/getCarTeam')<object>,

  carPlateNumberListStatistics: get('/truckapi/truck/carPlateNumberListStatistics')<
    HiredFleet & HiredOrderFilter,
    { number: string; orderCount?: Id; financeCount?: Id; noFinanceCount?: Id }[]
  >,
  orderListStatistics: get('/truckapi/truck/orderListStatistics')<
    HiredFleet & { car_plate_number: string },
    HiredOrder[]
  >,
  /** An empty group stands for all of them. */
  getCarBossCarPlateNumber: get('/truckapi/truck/getCarBossCarPlateNumber')<
    { boss_id_FK: Id; car_group_id_Fk: Id },
    FleetCar[]
  >,
  truckgetCarGroup: get('/truckapi/truck/getCarGroup')<
    { boss_id_FK: Id },
    { id: Id; car_group_name: string; cars_count?: Id }[],
    { carCompany?: { car_company?: string } | null }
  >,

  carList: post('/api/car/carList')<CarListQuery, ListedCar[]>,
  getCarHistory: post('/api/car/getCarHistory')<TrackQuery, TrackData, TrackSummary>,
  getCarHistoryNew: post('/api/car/getCarHistoryNew')<TrackQuery, TrackData, TrackSummary>,
  getCarHistoryList: post('/api/car/getCarHistoryList')<
    object,
    Record<string, { result?: TrackPoint[] }> | null
  >,
  getFenceListById: post('/api/muckplace/getFenceListById')<
    { placeId: Id },
    { title?: string; information?: string }[]
  >,

  getBaiDuOcr: post('/api/ocr/getBaiDuOcr')<
    { type: 5; image: string },
    { words_result?: { words: string }[] } | null
  >,
}
