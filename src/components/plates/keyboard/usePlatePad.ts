import { showToast } from 'vant'
import { computed, ref } from 'vue'
import { allPlateKeys, plateEndings } from './plateKeys'
import { usePlateBoxes } from './usePlateBoxes'

/**
 * Boxes and keyboard for a plate of any kind. With `keepsEndings` the box of the letter goes on offering
 * the characters that were offered last. With `keepsTemporary` the key 临 holds until another province is typed.
 */
export function usePlatePad({ keepsEndings = false, keepsTemporary = false } = {}) {
  const plate = usePlateBoxes({ keepsDropped: true })
  /** While the user goes on typing, every character that may end a plate is offered. */
  const isTypedOn = ref(false)
  const typedProvince = ref('')
  const isTemporary = computed(() => (keepsTemporary ? typedProvince.value : plate.boxes[0]) === '临')

  const endings = computed((before: string[] = []) =>
    keepsEndings && plate.cursor < 2 ? before : plateEndings(plate.boxes, plate.cursor, isTypedOn.value),
  )

  function onType(key: string) {
    const isProvince = plate.cursor === 0
    // Switching to or from a temporary plate (临) clears it: the two formats don't match.
    if (isProvince && [key, plate.boxes[0]].includes('临')) plate.clear()
    if (isProvince) typedProvince.value = key
    plate.type(key)
    isTypedOn.value = !isProvince && !'WXYZ港澳学'.includes(key)
  }

  function onErase() {
    plate.erase()
    isTypedOn.value = false
  }

  function select(box: number) {
    plate.cursor = box
    isTypedOn.value = false
  }

  /** Shows exactly this plate, with the keyboard open where it ends; where it was, if the plate is too long. */
  function setPlate(given: string) {
    const last = given.length === 8 ? 7 : 6
    const next = given.length > 8 ? Math.max(plate.cursor, 2) : given.length
    plate.fill(given.slice(0, 8), 8)
    plate.resize(last + 1)
    select(Math.min(next, last))
  }

  return {
    plate,
    /** For `v-bind` on a `PlateKeyboard`. */
    keyboard: computed(() => ({
      ...allPlateKeys(plate.cursor, endings.value, isTemporary.value),
      onType,
      onErase,
      onDone: plate.finish,
    })),
    /** Shows this plate, or the usual area, without the keyboard. */
    begin: (given = '') => plate.fill(given.slice(0, 8) + '粤B'.slice(given.length), 7),
    setPlate,
    select,
    /** The plate once every box is filled; otherwise it shows a toast and gives nothing. */
    wholePlate() {
      if (!plate.boxes.includes('')) return plate.boxes.join('')
      showToast('请输入完整车牌')
    },
  }
}
