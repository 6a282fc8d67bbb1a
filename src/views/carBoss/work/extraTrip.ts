/*
 * Holds the parts of a driver's extra-trip application that need no component: the blank form, its
 * checks, the photo and the address. `faultOf` judges the fields in the order of its list. The
 * photo and the address come from the phone when `window.trv_app` exists, and from fixed samples
 * otherwise, so the form can also be filled in an ordinary browser.
 */
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { makeUploadPath } from '@/api/upload'
import { withoutLeadingZeros } from '@/components/form/amount'
import { cameraPhoto } from '@/composables/cameraPhoto'
import { sanitizeDecimalInput } from '@/utils/text'
import type { WorkSwitches } from './workConfig'

interface TripPhoto {
  url: string
  path: string
}

/** A driver's application for a trip that nobody has recorded. */
export const blankTrip = () => ({
  head: '',
  end: '',
  price: '',
  ml: '',
  remark: '',
  photos: [] as TripPhoto[],
})

type Trip = ReturnType<typeof blankTrip>

/**
 * Cleans the typed text first, then drops the leading zeros of what is left.
 */
export const filterNumber = (typed: string) => withoutLeadingZeros(sanitizeDecimalInput(typed))

/**
 * Both ends are allowed. An empty text counts as 0 and so falls below either minimum in use; a
 * text that is no number is NaN and fails too.
 */
const isWithin = (text: string, least: number, most: number) => Number(text) >= least && Number(text) <= most

/** The first invalid field of the application, with its message. */
export function faultOf(trip: Trip, asked: Pick<WorkSwitches, 'price' | 'ml'>) {
  // The order decides which message comes first. A price or distance that the switches do not ask
  // for passes unchecked.
  const checks: [field: keyof Trip, isFine: unknown, text: string][] = [
    ['head', trip.head, '请选择泥头'],
    ['end', trip.end, '请选择泥尾'],
    ['price', !asked.price || isWithin(trip.price, 0.01, 99999.99), '请填写价格，范围为0.01到99999.99元'],
    ['ml', !asked.ml || isWithin(trip.ml, 0.1, 9999.99), '请填写行驶里程，范围为0.1到9999.99km'],
    ['photos', trip.photos.length, '请上传现场照片'],
  ]
  const failed = checks.find(([, isFine]) => !isFine)
  return failed && { field: failed[0], text: failed[2] }
}

/** What an ordinary browser uses instead of the phone's camera and position. */
const sample = { url: 'static/images/driver.png', address: '深圳市南山区深南大道' }

export async function takeTripPhoto(): Promise<TripPhoto | undefined> {
  // No picture is taken here, but the path is still made by `makeUploadPath`.
  if (!window.trv_app) return { url: sample.url, path: makeUploadPath() }
  return cameraPhoto({ watermarkContent: ' ', projectId: 0 }, { quiet: true })
}

export async function addressOfPhone() {
  if (!window.trv_app) return sample.address
  const reply = await ask(jsbridge.GetLocationInfo, undefined)
  // Thrown as a plain object with `errmsg`, the field in which server replies carry their message.
  if (!succeeded(reply) || !reply?.data) throw { errmsg: '定位失败，请重试' }
  const { city, district, street } = reply.data
  // `join` writes a missing part as nothing, so an address without a district still reads well.
  return [city, district, street].join('')
}
