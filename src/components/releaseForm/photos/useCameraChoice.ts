import { ref } from 'vue'
import { readPhoneCopy } from '@/api/dualRead'
import { saveNativeJSON } from '@/api/nativeStore'
import { sameId, type Id } from '@/utils/loose'

/** Whether the phone or the camera at the gate takes photos of the hopper. The phone remembers it. */
export function useCameraChoice(isEntry = false) {
  const key = isEntry ? 'cameraTypeInfoKeyIn' : 'cameraTypeInfoKeyOut'
  const sources = [
    { id: '1', title: '手机拍车斗' },
    { id: isEntry ? '3' : '4', title: '摄像头拍车斗' },
  ]
  const source = ref(sources[0])

  return {
    sources,
    source,
    recall: () =>
      readPhoneCopy<{ id?: Id }>(
        key,
        () => source.value,
        ({ id }) => (source.value = sources.find((one) => sameId(one.id, id)) ?? sources[0]),
      ),
    choose(chosen: (typeof sources)[number]) {
      source.value = chosen
      saveNativeJSON(key, chosen).catch(() => {})
    },
  }
}
