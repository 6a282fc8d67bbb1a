import { reactive, ref } from 'vue'

const none = -1

/** A plate typed one character per box. With `keepsDropped` a removed last box returns with its character. */
export function usePlateBoxes({ keepsDropped = false } = {}) {
  const boxes = ref<string[]>([])
  /** The box that the next key fills. Without one there is no keyboard. */
  const cursor = ref(none)
  let dropped = ''

  return reactive({
    boxes,
    cursor,
    fill(plate: string, count: number) {
      const signs = Array.from(plate)
      const missing = Math.max(0, count - signs.length)
      boxes.value = [...signs, ...Array<string>(missing).fill('')]
      dropped = ''
      cursor.value = none
    },
    clear() {
      boxes.value.fill('')
      dropped = ''
    },
    type(key: string) {
      boxes.value[cursor.value] = key
      cursor.value = Math.min(cursor.value + 1, boxes.value.length - 1)
    },
    erase() {
      boxes.value[cursor.value] = ''
      cursor.value = Math.max(cursor.value - 1, 0)
    },
    finish() {
      cursor.value = none
    },
    /** Adds or drops the last box, which is the next to fill once all others are. */
    resize(count: number) {
      const signs = [...boxes.value, dropped]
      boxes.value = signs.slice(0, count)
      if (keepsDropped) dropped = signs[count] ?? ''
      cursor.value = boxes.value[count - 2] ? count - 1 : Math.min(cursor.value, count - 1)
    },
  })
}

export type TypedPlate = ReturnType<typeof usePlateBoxes>

/** For a keyboard whose keys do nothing but fill the boxes. */
export const typingInto = ({ type, erase, finish }: TypedPlate) => ({ type, erase, done: finish })
