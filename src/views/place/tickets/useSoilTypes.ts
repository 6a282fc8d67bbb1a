/*
 * Keeps the soil types of the selected site together with the choice for a new batch, which is
 * either a listed type or typed text. Choosing clears the text, and a chosen type takes precedence
 * over it. `getId` settles the choice into an id at the moment it is needed, and may create the
 * type on the server to do so.
 */
import { showToast } from 'vant'
import { computed, ref, shallowRef } from 'vue'
import type { SoilType } from '@/api/endpoints/place'
import { onShown } from '@/composables/onShown'
import { useRows } from '@/composables/useRows'
import { useSending } from '@/composables/useSending'
import { usePlaceStore } from '@/store/place'
import { listOf } from '@/utils/loose'
import { wording } from './wording'

/** The soil types of the selected dumping site, and the one that is chosen or typed for a new batch. */
export function useSoilTypes() {
  const place = usePlaceStore()
  const chosen = shallowRef<SoilType>()
  const typed = ref('')
  // `types` is declared further down; the arrow function reads it only when a reload is wanted,
  // after it has been set.
  const removal = useSending({ wording, reload: () => types.reload(), rest: 1500 })

  async function getMuckTypeList(): Promise<{ data: SoilType[] }> {
    const { id: placeId, title } = place.project
    const list = listOf(await place.AC_Place_getMuckTypeList({ placeId, title }))
    // An empty reply leaves the rows that are already there.
    return { data: list.length ? list : types.rows.value }
  }
  const types = useRows(getMuckTypeList, {
    wording: { lost: wording.lost, fallback: '加载失败，请重试' },
    subject: () => place.project.id,
  })

  function choose(type?: SoilType) {
    chosen.value = type
    typed.value = ''
  }

  async function addMuckType(title: string) {
    const { data } = await place.AC_Place_addType({ placeId: place.project.id, title })
    types.data.value = [...types.rows.value, { id: data.id, title }]
    return data.id
  }

  const cancalDelete = (type: SoilType) =>
    removal.send(async () => {
      await place.AC_Place_unbindType({ id: type.map?.[0]?.id ?? '' })
      showToast('删除成功')
      // The row is taken out locally once the server has agreed; if the request throws, the list
      // stays as it was.
      types.data.value = types.rows.value.filter(({ id }) => id !== type.id)
    })

  onShown(() => {
    choose()
    void types.reload()
  })

  return {
    types,
    chosen,
    typed,
    choose,
    cancalDelete,
    title: computed(() => chosen.value?.title ?? typed.value),
    /** The soil type's id. A typed one that the site lacks is first added to it. */
    async getId() {
      // Typing the exact title of a listed type reuses its id instead of adding the type a second
      // time.
      const type = chosen.value ?? types.rows.value.find(({ title }) => title === typed.value)
      return type?.id ?? addMuckType(typed.value)
    },
  }
}
