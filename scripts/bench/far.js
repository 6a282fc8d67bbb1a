/*
 * Makes the far page with the helper that page.js provides.
 */
import { page } from './page.js'

export default page('Far')
