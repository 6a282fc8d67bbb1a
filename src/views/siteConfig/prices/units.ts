/*
 * Holds the codes and wording of the two units a site can price by, and turns the codes ticked for
 * the selected site into these unit objects.
 */
import { computed } from 'vue'
import { useProjectStore } from '@/store/project'
import { is, listOf } from '@/utils/loose'

export const byVolume = {
  code: 1,
  title: '按方',
  help: '按方需配置车斗大小，若不勾选则无法按方配置价格，放行时无法按方计算运费',
  tab: { name: 'party', title: '方数' },
  columns: ['车斗/方', '价格/车'],
} as const

const byWeight = {
  code: 2,
  title: '按吨',
  help: '按吨以实际出场重量为准，若不勾选则无法按吨配置价格，放行时无法按吨计算运费',
  tab: { name: 'tons', title: '吨数' },
  columns: ['元/吨'],
} as const

export const units = [byVolume, byWeight]
export type Unit = (typeof units)[number]

/** The units of the selected site, in the order in which they were ticked. */
export function useUnits() {
  const project = useProjectStore()
  // Ticked codes 2 and 1 give 按吨 before 按方; a code that matches neither unit drops out.
  return computed(() =>
    listOf(project.Selected.projectConfig.in_out.priceTonsChecked).flatMap((ticked) =>
      units.filter(({ code }) => is(ticked, code)),
    ),
  )
}
