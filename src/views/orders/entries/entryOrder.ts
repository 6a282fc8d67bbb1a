/*
 * Turns an entry record into what the cards show: a picture, a summary, a list of facts, the way
 * it was linked, and whether its fleet is missing. The functions keep no state and read the entry
 * they are given; the fleet check also reads the app's configuration. Fields may hold numbers or
 * numeric text, so they are compared through the loose helpers instead of `===`. The active and
 * the deleted summary share one base and differ in what they add to it.
 */
import type { SiteInOrder } from '@/api/endpoints/project'
import { dateOf, hasLeft, stillInside, timeOf, type Line, type Summary } from '@/components/deletion/deletion'
import type { Facts } from '@/components/orders/card/fact'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { entryHopperText, linkWayText, outRecordOf } from '@/components/orders/siteOrder'
import { parseJson } from '@/utils/json'
import { is, listOf, sameId, toNumber, type Id } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'

/**
 * Missing or unreadable values count as 0, so neither they nor "0.00" give a fact.
 */
const aboveZero = (value?: Id) => toNumber(value, 0) > 0

export function photoOf({ out_img_path, in_img_path, img }: SiteInOrder) {
  // Takes the list under the first key of the JSON, whatever the key is called:
  // {"in":["a/1.png","a/2.png"]} gives both paths. An empty object leaves `firstList` undefined.
  const [firstList] = Object.values(parseJson<Record<string, string[]>>(img, {}))
  // The exit picture is passed before the entry picture, and the JSON list last.
  const [path] = pathsOf(out_img_path, in_img_path, firstList)
  return path && hostedUrl(path)
}

const summaryOf = (entry: SiteInOrder, more: Line = false): Summary => ({
  plate: entry.car_plate_number,
  left: [
    ['放行人', entry.manage_in_name],
    ['土类型', entry.mucktype],
    ['日期', dateOf(entry.create_time)],
  ],
  right: [['进场来源', entry.muckplace], ['进场', timeOf(entry.create_time)], more],
})

/**
 * An `is_out` other than 0 or 1 adds no line here, whereas `factsOf` words anything but 0 as
 * having left.
 */
export const activeSummary = (entry: SiteInOrder) =>
  summaryOf(entry, is(entry.is_out, 0) ? stillInside : is(entry.is_out, 1) && hasLeft)

export function deletedSummary(entry: SiteInOrder): Summary {
  // The first item of the history supplies the deletion. With an empty history the three rows
  // stay, without values.
  const [deletion] = listOf(entry.operator_history)
  return {
    ...summaryOf(entry),
    below: [
      ['删除人', deletion?.operator_user?.username],
      ['删除时间', deletion?.create_time],
      ['删除原因', deletion?.remark],
    ],
  }
}

/** `sequence`: which of the truck's trips it is. */
export function factsOf(entry: SiteInOrder, sequence?: number): Facts {
  const { project_title, in_weight, car_company, driver_user } = entry
  const driver = entry.driver_name || entry.driver?.username
  // The first status above zero wins: 0 on the entry and 2 in `ext_related` give 2.
  const hopper = [entry.in_hopper_status, entry.ext_related?.in_hopper_status].find(aboveZero)
  return [
    sequence && { label: '车序', value: `第${sequence}车` },
    project_title && { label: '工地名称', value: project_title },
    { label: '工单状态', value: is(entry.is_out, 0) ? '未出场' : '已出场' },
    aboveZero(in_weight) && { label: '进场车重', value: `${in_weight}吨` },
    driver && { label: '司机', value: driver },
    car_company && { label: '车队', value: car_company },
    driver_user?.mobile && { label: '司机电话', value: driver_user.mobile },
    !!hopper && { label: '进场车斗状态', value: entryHopperText(hopper) },
  ]
}

/**
 * `||` rather than `??`, so that a `bind_type` of 0 also falls back to the exit record.
 */
export const linkWayOf = (entry: SiteInOrder) =>
  linkWayText(entry.digger_loading?.bind_type || outRecordOf(entry).bindType)

/** Some sites want a fleet on every entry. */
export function lacksFleet({ car_company, project_id_FK }: SiteInOrder) {
  // Without configured sites no entry is reported. A site counts when both its API and its project
  // match, as the same project id may exist on another server.
  const { fleetCheckSites = [], PRO_api } = window.AppBaseConfig
  return (
    !car_company &&
    fleetCheckSites.some((site) => site.api === PRO_api && sameId(site.projectId, project_id_FK))
  )
}
