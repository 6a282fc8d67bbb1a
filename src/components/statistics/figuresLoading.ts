import type { Loading } from '@/composables/useAnswer'

const text = '网络信号差，请稍后再试'

/** Panels of figures have one text for every failure. */
export const figuresLoading: Loading = { wording: { fallback: text, lost: text, fields: [] } }
