import type { DiggerLoading } from '@/api/order'
import { post } from '@/api/request'
import { passData } from '@/store/passThrough'

type Id = number | string

/** The loading orders of a site that a release can be linked to. */
export const findLoadings = passData(
  post<{ projectId: Id; carNumber: string; driverOutId?: Id }, DiggerLoading[]>(
    '/diggerapi/muckorder/diggerList',
  ),
)

/** A loading order as it is now; a list with one row. */
export const findLoading = passData(
  post<{ id: string; userId: Id; roleId: Id }, DiggerLoading[]>('/diggerapi/digger/getLoadingInfo'),
)

/** Corrects the plate that the excavator driver has typed. */
export const updateLoading = passData(
  post<{ userId: Id; roleId: Id; id: Id; carPlateNumber: string }>('/diggerapi/muckorder/updateLoading'),
)
