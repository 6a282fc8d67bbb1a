import { shallowRef } from 'vue'

/** What keeps the very first page from showing, and the way on. Any later page stays where it is. */
export const obstacle = shallowRef<{ text: string; button: string; act: () => void } | null>(null)
