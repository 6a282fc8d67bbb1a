/*
 * Checks which rows `LongList` keeps alive once they are out of view. A fake observer lets the
 * test report visibility itself, and the tap count in each row shows whether its state survived.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, ref, type FunctionalComponent } from 'vue'
import LongList from './LongList.vue'

/**
 * The count lives in the component, so a row that was destroyed and built anew shows 0 again.
 */
const Row = defineComponent(
  (props: { name: string }) => {
    const taps = ref(0)
    return () => h('button', { onClick: () => taps.value++ }, `${props.name}${taps.value}`)
  },
  { props: ['name'] },
)

/** A list with a block for each row, all of which are near the screen or none. */
function openList(rows: string[]) {
  // Set when the list creates its observer, so `scroll` can be used only after mounting.
  let tell!: (entries: object[]) => void
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(callback: typeof tell) {
        tell = callback
      }
      observe() {}
      disconnect() {}
    },
  )
  const slot = ({ row }: { row: string }) => h(Row, { name: row })
  const list = mount(LongList as unknown as FunctionalComponent<Record<string, unknown>>, {
    props: { rows, size: 1 },
    slots: { default: slot },
  })
  // Looked up once: the blocks must stay in place while their rows come and go.
  const blocks = [...list.element.children]
  async function scroll(isIntersecting: boolean) {
    tell(blocks.map((target) => ({ target, isIntersecting, boundingClientRect: { height: 50 } })))
    await nextTick()
  }
  return { list, scroll, tap: (row: number) => list.findAll('button')[row].trigger('click') }
}

test('far out of view rows go, and one that was tapped comes back with what it holds', async () => {
  const { list, scroll, tap } = openList(['甲', '乙', '丙'])
  await scroll(true)
  await tap(1)
  await scroll(false)
  expect(list.text()).toBe('')
  await scroll(true)
  expect(list.text()).toBe('甲0乙1丙0')
})

test('of many rows that were tapped, those that were tapped last are kept', async () => {
  const { list, scroll, tap } = openList('甲乙丙丁戊己庚辛壬癸子'.split(''))
  await scroll(true)
  // Eleven rows are tapped, the first one again after the tenth. That leaves 乙 as the one tapped
  // longest ago: it alone restarts at 0, the ten others are kept, and 甲 returns with 2.
  for (const row of [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 10]) await tap(row)
  await scroll(false)
  await scroll(true)
  expect(list.text()).toBe('甲2乙0丙1丁1戊1己1庚1辛1壬1癸1子1')
})
