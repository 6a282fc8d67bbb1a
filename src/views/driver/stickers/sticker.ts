import type { CameraPhoto } from '@/composables/cameraPhoto'
import { isValidIdCard } from '@/utils/validate'

export const blankSticker = () => ({ plate: '', identityCard: '', photos: [] as CameraPhoto[] })

/** Why the form can't be uploaded yet. The identity card is optional. */
export function faultOf({ plate, identityCard, photos }: ReturnType<typeof blankSticker>) {
  const card = identityCard.trim()
  if (!plate) return '请添加车牌号码'
  if (card && !isValidIdCard(card)) return '请正确输入身份证号码'
  if (!photos.length) return '请上传车贴照'
}
