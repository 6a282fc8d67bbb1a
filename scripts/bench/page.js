/*
 * Makes page components that show a title bar above twenty cells, numbered 0 to 19.
 */
import { Cell, CellGroup, NavBar } from 'vant'
import { h } from 'vue'

export const page = (title) => ({
  render: () =>
    h('div', [
      h(NavBar, { title }),
      h(CellGroup, () => Array.from({ length: 20 }, (_, i) => h(Cell, { title: i }))),
    ]),
})
