import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'

/** How the selected site gets its plates: typed from a photo, of Hong Kong or not, or read by the phone. */
export function plateMode(): 'HK' | 'photo' | 'scan' {
  const { isHK, isCameraInOut } = useProjectStore().Selected.projectConfig.in_out
  if (is(isHK, 1)) return 'HK'
  return is(isCameraInOut, 1) ? 'photo' : 'scan'
}
