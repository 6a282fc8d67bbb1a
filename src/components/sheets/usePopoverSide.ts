import { ref } from 'vue'

/** Vant's popover never flips by itself. Give `findRoom` the tap, and it opens towards the screen's middle. */
export function usePopoverSide() {
  const side = ref<'top' | 'bottom'>('bottom')
  const findRoom = ({ clientY }: MouseEvent) => (side.value = clientY > innerHeight / 2 ? 'top' : 'bottom')
  return { side, findRoom }
}
