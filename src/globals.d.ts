import type { AppBaseConfig, SiteConfig } from '@/utils/config'

declare global {
  /** What the native app tells about itself and the phone. */
  interface AppInfo {
    appVersion?: string
    version?: number
    device_id?: string
    brand?: string
    mobileVersion?: string
    platform?: string
    sysVersion?: string
    network?: string
    [member: string]: unknown
  }

  interface Window {
    /** Environment and feature switches, from static/baseConfig.js. */
    AppBaseConfig: AppBaseConfig
    /** Default site configuration, from static/initProjectConfig.js. */
    initProjectConifg: SiteConfig
    /** True only inside the native app. */
    trv_app: boolean
    appInfo?: AppInfo
    appVersion?: string
    /** Description of app and phone, sent with every request. */
    platformInfo?: string
    webVersion?: string
    /** The text of app.txt, once index.html has fetched it. */
    versionFile?: string
    /** The built files of shell/roleWork, filled in by the build. */
    roleWorkFiles?: string[]
    /** Work times are shown to the minute; set by the excavator boss. */
    effectiveTime: unknown
    /** The site's boss limits what this administrator sees: the gate shows the map and no figures. */
    TRV_SCAN_PAGE?: boolean
  }

  interface ImportMetaEnv {
    readonly VITE_BRIDGE_SCRIPT: string
    readonly VITE_BRIDGE_OBJECT: string
    readonly VITE_BRIDGE_CALLBACK: string
  }
}
