import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import type {
  Declaration,
  DiggerAssignment,
  DiggerAttendance,
  MachineCounts,
  MachinePlace,
} from '@/api/endpoints/digMachine'
import { parseJson } from '@/utils/json'
import type { Id } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { useUserStore } from '@/store/user'
import type { MachineWorkInfo } from './machineWork'
import { noPicks, type HopperOption, type LoadingOption, type OptionState } from './picks'
import type { WorkStage } from './stages'

export interface WorkingRecord extends Partial<DiggerAttendance> {
  diggerId?: Id
  address?: string
  /** "truck" starts the position upload: after a start of the page, and as `flagType` after clocking on. */
  initFlag?: string
  flagType?: string
}

export interface LoadingPhoto {
  /** The picture itself. */
  url: string
  isImage?: boolean
  path?: string
}

interface PendingOrder {
  remark: string
  extraImgPath: LoadingPhoto[]
  /** The path of the loading photo. */
  imgUrl: string
  userId?: Id
  plateNumber?: string
  /** The path of the plate's photo. */
  path?: string
}

/** One reading of the tilt sensor a minute while the driver is on duty. */
export interface TiltSample {
  angel: unknown
  status: '' | 'stop' | 'work'
}

const stored = <Value extends object>(key: string) => parseJson(localStorage.getItem(key), {} as Value)

/** The driver's machine, and his shift on it. */
export const keptMachine = userValue('selected.diggerInfo')
export const keptShift = userValue('diggerWorking')

export function createState() {
  return {
    /** The user to whom all of this belongs. */
    ownerId: useUserStore().info.id,

    // The machine
    diggerInfo: parseJson<Partial<DiggerAssignment>>(keptMachine.get(), {}),
    diggerList: [] as DiggerAssignment[],
    diggerListCount: {} as MachineCounts,
    projectInfo: stored<{ id?: Id }>('selected.digProjectInfo'),
    /** Where the map looks for a machine without a site. */
    driverlocationData: {} as MachinePlace,
    work_status_related: undefined as DiggerAssignment['work_status_related'],
    diggerId: undefined as Id | undefined,
    diggerName: undefined as string | undefined,

    // The shift
    /** Empty while off duty. */
    WorkingInfo: parseJson<WorkingRecord>(keptShift.get(), {}),
    /** True until the attendance has been asked for, once per page load. */
    getDataFlag: true,
    /** The timer of the position upload. */
    timer: undefined as number | undefined,
    /** The forced clock-off that is pending or has succeeded. */
    forcedOff: undefined as { start: string; sent: Promise<unknown> } | undefined,
    workStatus: [] as TiltSample[],
    /** Times, in milliseconds, at which the arm started or stopped moving. */
    ineffectiveTime: [] as number[],
    supportSensor: true,
    stagingType: false,
    stagingData: [] as WorkStage[],
    workOffTime: '',
    timeCounter: true,
    uploadPhotoArr: [] as LoadingPhoto[],

    // The loading that is being entered
    orderInfo: { remark: '', extraImgPath: [], imgUrl: '' } as PendingOrder,
    phoneInfo: {} as Partial<LoadingPhoto>,
    scenePicture: [] as LoadingPhoto[],
    weighPicture: [] as LoadingPhoto[],
    /** Without a `type` the photo is still being read. */
    picToPlate: {} as { plate?: string; type?: string },
    /** The recognised speech, when it isn't a plate. */
    voiceToPlate: {} as { data?: string; type?: string },
    isInputPlate: false,
    ...noPicks,
    /** Tonnes */
    weight: '',
    on_site_transport: 0,
    loadingConfigList: {
      soil: [] as LoadingOption[],
      car: [] as LoadingOption[],
      party: [] as HopperOption[],
      siteSoil: [] as LoadingOption[],
    },
    bossConfig: {
      type: false,
      phone: false,
      fill: false,
      stagingType: false,
      onSiteTransport: false,
    } as DiggerBossConfig,
    /** 'read' also after a failure. */
    optionState: 'unread' as OptionState,
    /** A loading has been recorded, and the workbench doesn't show it yet. */
    isLoadingOk: false,
    /** Plates to suggest: those that the server knows, and those typed on this phone. */
    onLinePlateRelease: [] as string[],
    appPlateRelease: [] as string[],
    /** By machine: an order number fetched in advance. */
    diggerSn: stored<Record<string, string>>('diggerSnList'),

    // Refuelling
    companyList: [] as LoadingOption[],
    companyId: '' as Id,
    companyName: '',
    diggerNumberId: '' as Id,
    diggerNumberName: '',
    refuelingDetails: {} as Partial<Declaration>,

    // Statistics and telematics
    statisticsTime: {} as { start_time?: string; end_time?: string },
    realTimeMachinesRecords: {} as object,
    machineWorkInfo: { start: {}, end: {}, total: {} } as MachineWorkInfo,
  }
}

export type State = ReturnType<typeof createState>
