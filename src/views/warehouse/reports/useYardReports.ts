import type { YardPeriod } from '@/api/endpoints/ware'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useWareBossStore } from '@/store/wareBoss'
import type { Id } from '@/utils/loose'
import type { Direction } from '@/utils/yard'

/** The in and the out report of a yard; `YardReports` draws them. */
export function useYardReports() {
  const boss = useWareBossStore()
  let query: YardPeriod & { weightType?: Id }

  const reportOf = (direction: Direction) =>
    useAnswer(() => boss[`AC_Ware_${direction}OrderGetDetailCountByDate`]({ ...query, ...asker() }), {
      wording: '当前网络信号差，稍后再试',
      toast: true,
    })
  const answers = { in: reportOf('in'), out: reportOf('out') }

  return {
    answers,
    /** Never rejects: true once both are there. */
    async load(asked: typeof query) {
      query = asked
      const outcomes = await Promise.all([answers.in.reload(), answers.out.reload()])
      return outcomes.every(Boolean)
    },
  }
}
