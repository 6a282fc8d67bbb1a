/*
 * Finds the first fault of a refuelling form and names a recent day relative to today.
 */
import dayjs from 'dayjs'
import { toNumber, type Id } from '@/utils/loose'

/** The first thing that a declaration lacks. */
export function declarationFault(form: { companyId: Id; diggerId: Id; oil: string; img: string }) {
  const litres = toNumber(form.oil, 0)
  if (!form.companyId) return '请选择加油公司'
  if (!form.diggerId) return '请选择挖机编号'
  if (!form.oil) return '请输入加油量'
  if (litres < 0.01 || litres > 9999.99) return '输入范围0.01至9999.99'
  if (!form.img) return '请上传附件'
}

/**
 * Counts from midnight to midnight; a future day or one before 前天 falls outside the list.
 */
export const dayTag = (time?: string): string | undefined =>
  time && ['今天', '昨天', '前天'][dayjs().startOf('day').diff(dayjs(time).startOf('day'), 'day')]
