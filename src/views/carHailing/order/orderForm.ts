/*
 * Converts an order between the loaded task, the form and the request, and checks the form in
 * between. `formOf` keeps the task within the form, and `startDayOf` and `requestOf` go back to it
 * for what an edit must not change.
 */
import type { HailingTask, TaskRequest } from '@/api/endpoints/carHailing'
import type { OrderInfo } from '@/store/carHailing'
import { isOn, type Id } from '@/utils/loose'
import { dayText } from '@/utils/time'

export type Mode = 'publish' | 'edit' | 'view'

export interface OrderForm extends OrderInfo {
  /** The published order as it was loaded. Its number, site and start are only ever taken from here. */
  task?: HailingTask
}

/**
 * '2026-03-20 23:59:59' becomes '2026-03-20'.
 */
const dayOf = (time?: string) => time?.split(' ')[0]
const textOf = (amount?: Id) => amount?.toString()

export const formOf = (task: HailingTask): OrderForm => ({
  task,
  title: task.title,
  endTime: dayOf(task.end_time),
  place: task.place,
  distance: textOf(task.distance),
  volume: textOf(task.volume),
  remark: task.remark,
  public: isOn(task.public),
})

export const startDayOf = ({ task }: OrderForm) => dayOf(task?.start_time) || dayText()

/**
 * Returns the first problem only, or undefined when the form can be sent.
 */
export function problemOf(form: OrderForm) {
  if (!form.title) return '请输入标题'
  if (!form.endTime) return '请选择结束日期'
  // Days are compared as text, which works for year-month-day order. Ending on the start day is
  // allowed.
  if (form.endTime < startDayOf(form)) return '开始日期不能大于结束日期'
  if (!form.volume) return '请输入运输方量'
}

export function requestOf(form: OrderForm, asker: { roleId: Id; projectId: Id }): TaskRequest {
  // The loaded task is taken out so that it is not sent along.
  const { task, ...fields } = form
  return {
    ...fields,
    roleId: asker.roleId,
    projectId: task?.project_data?.id ?? asker.projectId,
    taskSn: task?.task_sn,
    startTime: `${startDayOf(form)} 00:00:00`,
    endTime: `${form.endTime} 23:59:59`,
    public: form.public ? '1' : '0',
  }
}
