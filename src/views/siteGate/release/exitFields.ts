/*
 * Translates a site's settings into what its exit form shows and whether a hopper photo is needed.
 * The form's fields and the checks before a release both build on it, so what is required here
 * must also be shown, or the user can't get past the check.
 */
import { isLoadingLinked } from '@/components/releaseForm/loadings/isLoadingLinked'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import type { SiteConfig } from '@/utils/config'
import { is, isOn, toNumber } from '@/utils/loose'

/** The hopper photo is required by one setting and shown by the other. */
export const hasHopperPhotos = ({ camera }: SiteConfig) =>
  toNumber(camera.extra_picture_setting, 0) >= 1 || is(camera.camera_setting, 2)

/**
 * Requiring implies showing: an `extra_picture_setting` of 2 passes the `>= 1` of
 * `hasHopperPhotos`, and the camera setting is the same in both. With 1 the photo is shown but
 * optional.
 */
export const needsHopperPhoto = ({ camera }: SiteConfig) =>
  is(camera.extra_picture_setting, 2) || is(camera.camera_setting, 2)

/** Which optional fields a site has on its exit form; all others are always shown. */
export function exitFields(config: SiteConfig, { unitType }: Pick<ReleaseOrder, 'unitType'>) {
  const { camera, in_out } = config
  // The list takes the place of the picker, so the two are never shown together, even where
  // `car_company` is on.
  const isFleetListed = is(in_out.selectCarType, 1)
  return {
    linkedLoading: isLoadingLinked(in_out),
    hopperPhotos: hasHopperPhotos(config),
    sitePhotos: isOn(window.AppBaseConfig.isNewField) && is(camera.on_site_photo, 1),
    digger: is(in_out.isDigger, 1) ? !isLoadingLinked(in_out) : is(in_out.diggerManage, 1),
    muckType: is(in_out.soil_type, 1),
    customContent: is(in_out.diyContentSwitch, 1),
    hopperState: is(in_out.showCarhopperStatus, 1),
    place: is(in_out.slag_type, 1),
    signature: is(in_out.orderSignature, 1),
    fleetList: isFleetListed,
    weights: is(in_out.show_weight, 1) && !is(unitType, 2),
    fleetPicker: is(in_out.car_company, 1) && !isFleetListed,
    copies: is(in_out.show_print_num, 1),
  }
}
