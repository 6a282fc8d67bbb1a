/*
 * Lists the settings and queries with which the sweep opens the login and question pages.
 */
import type { Visits } from '../plan'

export default {
  login: { role: 0, phone: { native: false } },
  questioninfo: { query: { index: 0 } },
  questionNew: { query: { id: 4 } },
  questionNewDetail: { query: { id: 1, title: '车牌扫描不出来怎么办？' } },
} satisfies Visits
