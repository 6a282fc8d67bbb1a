import type { CheckTask, OrderCheckDetail } from '@/api/endpoints/orderCheck'
import type { Fact } from '@/components/orders/card/fact'
import { is, listOf } from '@/utils/loose'

/** The kinds of finding, by their titles. */
export const Kind = { 定位异常: 1, 轨迹过短: 2, 无轨迹: 3, 疑似篡改车牌: 4, 疑似伪造工单: 5, 频繁放行: 6 }

/** The kind that a result opens on; nothing when the title of its first finding is unknown. */
export function firstKind({ detail_abnormal }: OrderCheckDetail) {
  const title = listOf(detail_abnormal)[0]?.abnormal_title
  return Object.entries(Kind).find(([known]) => known === title)?.[1]
}

const figureIn = (score?: string) => String(score ?? '').replace('真实性', '')

/** The overall score, as "85%"; empty when there is none. */
export const scoreOf = ({ ai_check_res }: OrderCheckDetail) => figureIn(ai_check_res?.out_img?.result?.res)

export const isGenuine = (detail: OrderCheckDetail) => parseFloat(scoreOf(detail)) > 60

/** Renders as nothing, whereas an empty text would render as "-". */
const BLANK: Fact['value'] = []

interface Evidence {
  /** What stands before the verdict. */
  lead?: string
  verdict?: string
  basics: Fact[]
  /** Each group of lines has a photo below it. */
  groups: { facts: Fact[]; photo?: string }[]
}

/** The evidence for a finding about the plate, the photo or the time. Nothing for other kinds. */
export function evidenceOf(kind: number, detail: OrderCheckDetail, task: CheckTask): Evidence | undefined {
  const content = listOf(detail.detail_abnormal).find(({ abnormal_type }) => is(abnormal_type, kind))?.content
  const found = (label: string, member: keyof NonNullable<typeof content>) => ({
    label,
    value: content ? content[member] : BLANK,
  })
  const order = [
    { label: '工单号', value: detail.order_sn },
    { label: '工地项目', value: task.project_title },
  ]
  const people = [
    { label: '出场管理员', value: detail.manage_out_name },
    { label: '司机', value: detail.driver_name },
  ]
  const exit = { label: '出场时间', value: detail.finish_time }
  const plate = { label: '放行车牌', value: detail.car_plate_number }
  const readPlate = found('AI检测车牌', 'ai_check_car')
  const withPhoto = (...facts: Fact[]) => [
    { facts: [...facts, { label: '照片', value: BLANK }], photo: detail.out_img_path },
  ]

  switch (kind) {
    case Kind.疑似篡改车牌:
      return {
        verdict: content?.result,
        basics: [...order, exit, ...people],
        groups: withPhoto(found('放行车牌', 'car_plate_number'), readPlate),
      }
    case Kind.疑似伪造工单:
      return {
        lead: '真实性',
        verdict: figureIn(content?.result),
        basics: [...order, exit, ...people, plate],
        groups: withPhoto(
          found('车辆类型', 'car_type'),
          readPlate,
          found('车牌清晰度', 'car_plate_number_clear'),
          found('场景性真实', 'scene'),
        ),
      }
    case Kind.频繁放行:
      return {
        verdict: content?.result,
        basics: [...order, ...people, plate],
        groups: [
          {
            facts: [found('两次放行间隔', 'now_time_diff_last_time'), { ...exit, label: '本次出场时间' }],
            photo: detail.out_img_path,
          },
          { facts: [found('上次出场时间', 'last_finish_time')], photo: content?.last_out_img_path },
        ],
      }
  }
}
