/*
 * Registers the digger configuration request with an empty object as its answer.
 */
import { serve } from '../server/serve.ts'

serve({
  '/diggerapi/digger/getConfig': () => ({}),
})
