import { computed, ref } from 'vue'
import { oilApi, type OilStationRow } from '@/api/endpoints/oil'
import { onShown } from '@/composables/onShown'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import { stationModel } from '@/store/oil/stations'
import { listOf } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'

/** The stations of a home. Whether the user may set their prices is remembered under `priceKey`. */
export function useStations(priceKey: 'new_old_oil' | 'boss_new_old_oil') {
  const oil = useOilStore()

  const list = useAnswer(() => oil.AC_getOilProjectList(asker()))
  const isEmpty = computed(() => !oil.projectList.length)
  const setsPrices = ref(false)
  const kept = userValue(priceKey)

  async function checkPrices() {
    setsPrices.value = kept.get() === '1'
    const reply = await oilApi.getSettingFeeHikeLists(asker()).catch(() => null)
    if (!reply) return
    setsPrices.value = reply.status === 0 && listOf(reply.data).length > 0
    kept.set(setsPrices.value ? '1' : '0')
  }
  onShown(() => void checkPrices())

  return {
    list,
    isEmpty,
    priceButton: computed(() => (setsPrices.value && !isEmpty.value ? '油品调价' : '')),
    /** Makes it the station that the following pages work on, and gives its order model. */
    select(row: OilStationRow) {
      const model = stationModel(row)
      oil.MU_selectedOilpro(row.oilproject)
      oil.MU_setChangeOilSwitch(model)
      return model
    },
  }
}
