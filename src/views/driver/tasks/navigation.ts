/*
 * Hands a route point to the phone's map app through a URL that the jsbridge opens. The user agent
 * picks the iOS or Android form; when the bridge reports a failure, iOS goes on to the configured
 * store page and Android gets a toast that asks for the app.
 */
import { showSuccessToast, showToast } from 'vant'
import type { RoutePoint } from '@/api/endpoints/driver'
import { jsbridge, succeeded } from '@/api/jsbridge'
import { pointOf } from '@/api/map'
import { nameOf } from './task'

const open = (url: string, onFailure: () => void) =>
  jsbridge.openurl({ url }, (reply) => {
    if (!succeeded(reply)) onFailure()
  })

function openStorePage() {
  const url = window.AppBaseConfig.iosMapAppUrl
  if (url) jsbridge.openurl({ url })
  else askForMapApp()
}

const askForMapApp = () => showToast('请前往应用商店下载高德地图')

/** Lets the phone's map app lead the driver to a point. */
export function openAmapNavigation(point: RoutePoint) {
  const position = pointOf(point)
  if (!position) return void showToast('暂无导航坐标')
  // The position holds longitude first, while the URL starts with the latitude; swapping them here
  // would lead the driver elsewhere.
  const [lng, lat] = position
  const goal = `dlat=${lat}&dlon=${lng}&dname=${encodeURIComponent(point.address || nameOf(point))}&dev=0&t=7`

  if (/iphone|ipad|ipod/i.test(navigator.userAgent))
    open(`iosamap://path?sourceApplication=trvo&${goal}`, openStorePage)
  else if (/android/i.test(navigator.userAgent))
    open(`androidamap://route?sourceApplication=trvo&slat=&slon=&sname=我的位置&${goal}`, askForMapApp)
  else showSuccessToast('请使用app打开')
}
