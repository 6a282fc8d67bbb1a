/*
 * Turns a site's watermark setting and the current release into the items to be stamped on the
 * photos, and keeps the truck's number for one of them. The order's fields are looked up by item
 * name, switched-off items are dropped, and the rest become either a text or an image. The number
 * is fetched separately into watermarkVehicleCount and reads as '-' until it is there.
 */
import { projectApi } from '@/api/endpoints/project'
import type { SiteConfig, WatermarkItem } from '@/utils/config'
import { latestOnly } from '@/utils/latestOnly'
import { is, isOn, toNumber, type Id } from '@/utils/loose'
import { useProjectStore } from '@/store/project'
import type { ReleaseOrder } from './releaseOrder'

type Settings = SiteConfig['in_out']

export interface Release {
  orderInfo: ReleaseOrder
  watermarkVehicleCount: string
}

/**
 * A number 0 becomes '0', which is truthy, so a radius of 0 survives the "|| undefined" in
 * drawnItem.
 */
const text = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

/** What an item of the watermark says; the others are named like fields of the order. */
const contents = ({ orderInfo: order, watermarkVehicleCount }: Release): Record<string, unknown> => ({
  ...order,
  carTeam: order.carCompanyTitle,
  muckPlace: is(order.isAssign, 0) ? '自倒' : order.muckplace,
  soilType: order.mucktype,
  vehicleCount: watermarkVehicleCount || '-',
})

/** Members of a setting that the native app knows under other names, or not at all. */
const translated = [
  'enabled',
  'enable',
  'type',
  'text',
  'base64',
  'size',
  'color',
  'bgColor',
  'bgcolor',
  'radius',
]

function drawnItem(item: WatermarkItem, content: unknown) {
  const others = Object.fromEntries(Object.entries(item).filter(([name]) => !translated.includes(name)))
  // A base64 member makes an item an image even without type 2, and its content is then ignored.
  if (is(item.type, 2) || item.base64) return { type: '2', base64: item.base64 ?? '', ...others }
  return {
    type: '1',
    text: text(content),
    fontSize: text(item.size) || undefined,
    fontColor: item.color,
    bgcolor: item.bgcolor || item.bgColor,
    radius: text(item.radius) || undefined,
    ...others,
  }
}

function buildWatermarkItems(release: Release, settings: Settings) {
  const content = contents(release)
  // Settings spell the switch either way, so one of the two being 1 is enough.
  return Object.entries(settings.signCardWatermark?.items ?? {})
    .filter(([, item]) => is(item.enabled, 1) || is(item.enable, 1))
    .map(([name, item]) => drawnItem(item, content[name]))
}

export const hasWatermark = ({ signCardWatermark }: Settings) => is(signCardWatermark?.enable, 1)

export interface ReleaseWatermark {
  items: ReturnType<typeof buildWatermarkItems>
  /** "1": the stamped photos also go to the phone's album. */
  save: '0' | '1'
}

export const releaseWatermark = (release: Release, settings: Settings): ReleaseWatermark | null =>
  hasWatermark(settings)
    ? {
        items: buildWatermarkItems(release, settings),
        save: is(settings.saveReleasePhotoToAlbum, 1) ? '1' : '0',
      }
    : null

/** Part of the order store: the truck's number in the site's count, for the photos' watermark. */
export const vehicleCountState = () => ({ watermarkVehicleCount: '' })

type Count = ReturnType<typeof vehicleCountState>

const newest = latestOnly()

function setCount(this: Count, count?: Id | null) {
  this.watermarkVehicleCount = String(count ?? '')
}

export const vehicleCountActions = {
  MU_set_watermarkVehicleCount: setCount,
  async AC_fetchWatermarkVehicleCount(this: Count) {
    // Taken before the early return below, so a project without a watermark also makes an earlier
    // request stale and its late answer cannot fill the emptied count.
    const isNewest = newest()
    setCount.call(this)
    const { id: projectId, projectConfig } = useProjectStore().Selected
    if (!hasWatermark(projectConfig.in_out) || !isOn(projectId)) return
    const reply = await projectApi.orderCount({ projectId }).catch(() => null)
    const count = toNumber(reply?.status === 0 ? reply.data?.count : null, -1)
    // A failed request or a status other than 0 ends as -1 and leaves the count empty. Otherwise
    // this truck comes after those counted: 0 gives '1', 12 gives '13'.
    if (isNewest() && count >= 0) setCount.call(this, count + 1)
  },
}
