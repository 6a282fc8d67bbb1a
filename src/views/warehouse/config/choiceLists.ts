import type { CarTypeRow, ClientRow, MaterialRow } from '@/api/endpoints/wareAdmin'
import { useWareAdminStore } from '@/store/wareAdmin'
import { listOf, type Id } from '@/utils/loose'

/** The three lists from which a weighing is described. `code` names one in an address. */
export const choiceLists = {
  material: {
    code: 1,
    noun: '名称',
    list: 'AC_materialList',
    add: 'AC_addMaterial',
    remove: 'AC_materialDel',
  },
  client: { code: 2, noun: '客户', list: 'AC_clientList', add: 'AC_clientAdd', remove: 'AC_clientDel' },
  car_type: { code: 3, noun: '车型', list: 'AC_carTypeList', add: 'AC_carTypeAdd', remove: 'AC_carTypeDel' },
} as const

export type ChoiceKind = keyof typeof choiceLists

export interface ListedChoice {
  /** The id of the material, client or car type itself. */
  id: Id
  title: string
  /** The id of its entry in the yard's list. */
  entryId: Id
}

function choiceOf(row: MaterialRow & ClientRow & CarTypeRow): ListedChoice {
  const { material_related: material, client_related: client, car_type_related: carType } = row
  return {
    id: row.material_id_FK ?? (material ?? client ?? carType)?.id ?? '',
    title: material?.material ?? (client ?? carType)?.title ?? '',
    entryId: row.id,
  }
}

/** The choices of the chosen yard. `inOut` and `type`: 1 in, 2 out */
export async function fetchChoices(kind: ChoiceKind, query: { inOut: Id; type?: Id }) {
  const yard = useWareAdminStore()
  const rows = await yard[choiceLists[kind].list]({ ...query, projectId: yard.project.id! })
  return { data: Array.isArray(rows) ? listOf<{ id: Id }>(rows).map(choiceOf) : [] }
}
