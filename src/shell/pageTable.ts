import type { RouteComponent } from 'vue-router'

/** Filled by the build, with the imports of the routes: see scripts/build/pageTable.ts. */
export default [] as (() => Promise<RouteComponent>)[]
