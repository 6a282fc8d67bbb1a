import type { HeldLoading } from '@/api/endpoints/digMachine'
import { excavatorsOf, loadingFrom } from '../../data/excavators.ts'
import { newId } from '../../data/sites.ts'
import { serve, serveNativeApp } from '../../server/serve.ts'
import type { World } from '../../world.ts'

function record(world: World, sent: HeldLoading) {
  const { loadings } = excavatorsOf(world)
  // The phone may send a loading twice: keep only one.
  if (!loadings.some(({ digger_loading_number }) => digger_loading_number === sent.loading_sn))
    loadings.unshift(loadingFrom(world, sent))
}

serveNativeApp({ '/native/loading': record })

serve({
  '/diggerapi/digger/diggerIn': record,
  '/api/digger/genSn': () => `ZC${newId()}`,
  /** Reads what stands on the exit's weighbridge, or else a usual load. */
  '/api/ocr/getBaiDuOcr': ({ phone }) => ({
    words_result: [{ words: ((phone.scales.exit || 35620) / 1000).toFixed(2) }, { words: '毛重' }],
  }),
  '/diggerapi/digger/getDiggerPlate': (world) =>
    [...excavatorsOf(world).plates].map((plate) => ({ plate, status: 1 })),
  '/diggerapi/digger/addDiggerPlate'(world, { plate }) {
    for (const one of plate) excavatorsOf(world).plates.add(one)
  },
})
