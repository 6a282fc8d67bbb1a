/*
 * Turns what the phone read in a photo or heard into a plate for the `digMachine` store. Both ways
 * clean the text, test it with `isValidPlate` and hand a match to `takePlate`. A miss is spoken
 * for a photo, but shown as a toast for speech.
 */
import { showToast } from 'vant'
import { jsbridge, succeeded } from '@/api/jsbridge'
import { useDigMachineStore } from '@/store/digMachine'
import { parseJson } from '@/utils/json'
import { chineseDigitsToArabic } from '@/utils/text'
import { isValidPlate } from '@/utils/validate'

interface Recognition<Data> {
  status: number | string
  data?: Data
}

interface Words {
  words_result?: { words: string }[]
}

const speak = (speakContent: string) => jsbridge.speak({ speakContent })

function takePlate(plate: string) {
  speak(`识别到车牌 ${plate}`)
  useDigMachineStore().MU_DIG_picToPlate({ type: '1', plate })
}

/** The texts that the phone read in a photo: the first that is a plate counts. */
export function picToText(result?: Recognition<Words | string>) {
  const digMachine = useDigMachineStore()
  // A plate already held wins, and a later photo ends here without a word.
  if (digMachine.picToPlate.plate) return
  const data = typeof result?.data === 'string' ? parseJson<Words>(result.data, {}) : result?.data
  const texts = succeeded(result) ? (data?.words_result ?? []) : []
  const plate = texts.map(({ words }) => words.replace(/[·\-：]/g, '')).find(isValidPlate)
  if (plate) takePlate(plate)
  else {
    digMachine.MU_DIG_picToPlate({ type: '1', plate: '' })
    speak('未识别到车牌')
  }
}

const unspoken = /[^粤京冀沪津晋蒙辽吉黑苏浙皖闽赣鲁豫鄂湘桂琼渝川贵云藏陕甘青宁A-HJ-NP-Z0-9]/g

/**
 * Capitals and digits come first: `unspoken` would otherwise delete a small b or 一二三 instead of
 * keeping B and 123.
 */
const spokenPlate = (speech: string) => chineseDigitsToArabic(speech.toUpperCase()).replace(unspoken, '')

/** Speech that isn't recognised as a plate is shown to the driver as it was heard. */
export function voiceToText({ status, data }: Recognition<string>) {
  if (!succeeded({ status }) || !data) return
  const heard = spokenPlate(data)
  if (isValidPlate(heard)) return takePlate(heard)
  useDigMachineStore().MU_DIG_voiceToPlate({ type: '1', data: heard })
  showToast(`未识别到车牌：${data}`)
}
