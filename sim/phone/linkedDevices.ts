import type { Id } from '../../src/utils/loose.ts'
import { photo } from '../photo.ts'
import type { Gate, Message } from '../world.ts'
import { ok, type NativeMethods, type Surroundings } from './methods.ts'

/** What `WagonConnect` links: the types that the page knows the two weighbridges by. */
const scaleTypes: Record<number, Record<Gate, number>> = {
  0: { entry: 1, exit: 2 },
  5: { entry: 3, exit: 4 },
  6: { entry: 6, exit: 7 },
}

/** The cameras and weighbridges that the native app links itself, for pages that leave it to it. */
export function linkedDevices({ state, page }: Surroundings) {
  let timer: ReturnType<typeof setInterval> | undefined
  let linkedSite: Id | undefined

  function weigh(types: Record<Gate, number>) {
    for (const gate of ['entry', 'exit'] as const) {
      // A dumping site has one scale and two readings of it. For the second, 1 is a linked scale instead of 0.
      const isSecond = types[gate] === 7
      page('getWeight', {
        type: types[gate],
        connect: Number(isSecond),
        weight: state.scales[isSecond ? 'entry' : gate],
      })
    }
  }

  return {
    methods: {
      WagonConnect({ type, projectID }) {
        linkedSite = projectID
        clearInterval(timer)
        timer = setInterval(weigh, 1000, scaleTypes[type])
        if (type === 0)
          for (const camera of [1, 2])
            page('deviceStatus', { type: camera, connect: 1, projectId: projectID })
      },
      WT_isConnectCamera: () => ok(linkedSite ? 1 : 0),
      getConfigServer() {},
      cameraOpen() {},
      Scan_Simulation() {},
      deleteCameraData() {},
      openRoadgate() {},
      closeRoadgate() {},
    } satisfies Partial<NativeMethods>,

    /** A camera's record goes to the page only while the native app holds the link. */
    reportTruck({ gate, plate }: NonNullable<Message['truck']>) {
      if (!linkedSite) return
      const now = Date.now()
      const [type, pic] = [gate === 'entry' ? 1 : 2, photo(plate)]
      const data = { id: now, timestamp: now, type, plateNumber: plate, pic, path: '', color: 1, isAction: 0 }
      page('dudoruz_camera', ok(data))
    },
  }
}
