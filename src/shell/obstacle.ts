import { shallowRef } from 'vue'

/** The error shown when the very first page can't be opened, with the button to go on. */
export const obstacle = shallowRef<{ text: string; button: string; act: () => void } | null>(null)
