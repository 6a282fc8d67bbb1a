import type { YardServerOrder } from '@/api/endpoints/ware'
import type { Weighing } from '@/store/wareAdmin/weighing'
import { is, sameId } from '@/utils/loose'
import { Unit } from '@/utils/yard'
import { directions, type Form } from './weighings'

type Check = [isMissing: boolean, text: string, anchor?: string]

/** The first thing that a weighing lacks, with the field to show. `open`: the order of the first weighing. */
export function firstFault({ direction, step }: Form, order: Weighing, open: Partial<YardServerOrder>) {
  const { inOut, word, second } = directions[direction]
  // The back key can open a form that this truck was not scanned for.
  const isThisTruck = order.plateNumber && sameId(order.inOut, inOut) && (step === 'first' || open.sn)
  const lacksMeasure =
    (is(order.unitId, Unit.tonnes) && !order.weightIn) ||
    (is(order.unitId, Unit.cubicMetres) && !order.volume)

  const checks: Record<typeof step, Check[]> = {
    first: [
      [!order.materialId, `请选择${word}名称`, 'material'],
      [!order.clientId, `请选择${word}客户`, 'client'],
      [!order.carTypeId, '请选择车型', 'carType'],
      [!order.unitId, '请选择计量单位', 'unit'],
      [lacksMeasure, '请输入计量单位数值', 'measure'],
      [!order.settlement, '请选择结算方式', 'settlement'],
    ],
    second: [[is(open.unit_id_FK, Unit.tonnes) && !order.weightOut, `请输入${second.truck}重量`, 'measure']],
  }
  const all: Check[] = [[!isThisTruck, '车牌丢失，请重新识别车牌放行'], ...checks[step]]
  const [, text, anchor] = all.find(([isMissing]) => isMissing) ?? []
  return text ? { text, anchor } : undefined
}
