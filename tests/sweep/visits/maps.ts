/*
 * Opens the track page twice, without and with a title.
 */
import type { Visits } from '../plan'

export default {
  carTrack: [{}, { query: { title: '前海湾地铁站基坑工程' } }],
} satisfies Visits
