/*
 * Builds one analytics event from the route, the signed-in user and what the native app has told
 * about the phone, and hands it to the bridge. The user's role selects the event's id, and role
 * and path together select a special page name or an extra order field. Values that can't be found
 * are mostly sent as '-', so that the fields stay present.
 */
import type { RouteLocationNormalized } from 'vue-router'
import { jsbridge } from '@/api/jsbridge'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { timeText } from '@/utils/time'

const networkCodes: Record<string, string> = {
  WiFi: '1',
  WIFI: '1',
  '2G': '2',
  '3G': '3',
  '4G': '4',
  '5G': '5',
}

/**
 * '4G' becomes '4', a name missing from the table goes out unchanged, and an empty or absent one
 * gives '-'.
 */
const networkTypeCode = (network?: string) => (network && (networkCodes[network] ?? network)) || '-'

/** Pages whose analytics name differs in one role, by role and path. */
const pageEventNames: Record<string, string> = {
  [`${Role.siteAdmin} /common/joinProject`]: '加入工地老板',
  [`${Role.diggerDriver} /common/joinProject`]: '加入挖机老板',
}

/** The extra data of a page view event: the field, then the query members that may hold its value. */
const pageEventExtras: Record<string, [field: string, ...from: string[]]> = {
  [`${Role.siteAdmin} /siteAdmin/orderModify`]: ['site_order_id', 'sn'],
  [`${Role.siteAdmin} /common/orderDetails`]: ['site_order_id', 'sn'],
  [`${Role.diggerDriver} /common/digMachineOrderInfo`]: ['dig_order_id', 'loading_sn', 'id'],
  [`${Role.diggerDriver} /common/digMachineEditOrderInfo`]: ['dig_order_id', 'id'],
}

/**
 * `window.appInfo` is set only once the native app has replied; until then the placeholders are
 * sent, with another `platform_type`.
 */
const phone = (app?: AppInfo) =>
  app
    ? {
        device_id: app.device_id,
        brand: app.brand,
        phone_model: app.mobileVersion,
        os_type: app.platform,
        os_version: `${app.platform}${app.sysVersion}`,
        network_status: networkTypeCode(app.network),
        platform_type: '2',
      }
    : {
        device_id: '-',
        brand: '-',
        phone_model: '-',
        os_type: '-',
        os_version: '-',
        network_status: '0',
        platform_type: '3',
      }

/** One analytics event for every page shown to a user with a role. */
export function reportPageView({ name, path, meta, query }: RouteLocationNormalized) {
  const { info, roleInfo } = useUserStore()
  const eventID = roleInfo[info.selectedRole]?.method
  if (!eventID || name === 'occupation' || name === 'login') return

  const page = `${info.selectedRole} ${path}`
  // For an excavator driver on `/common/digMachineOrderInfo`, `field` is `dig_order_id` and `from`
  // is `loading_sn`, `id`. A query with only `id=5` thus sends '5', and one with neither sends
  // '-'. On pages without an entry `field` is undefined, and the spread below adds nothing.
  const [field, ...from] = pageEventExtras[page] ?? []
  jsbridge.UMStatistics({
    eventID,
    map: {
      page_name: pageEventNames[page] || meta.title || '-',
      user_id: JSON.stringify(info.id),
      event_time: timeText(),
      ...phone(window.appInfo),
      web_version: window.webVersion,
      page_id: path,
      role_id: info.selectedRole,
      ...(field && { [field]: from.map((member) => query[member]).find(Boolean) ?? '-' }),
    },
  })
}
