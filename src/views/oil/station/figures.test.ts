/*
 * Checks in both figure components that a stock not yet known shows as "-", and that an answer
 * without the stock shows as 0, so that waiting isn't mistaken for an empty tank.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import CardOrderFigures from './CardOrderFigures.vue'
import FuelUreaFigures from './FuelUreaFigures.vue'

test.each([
  ['unknown without an answer', undefined, '-'],
  ['0 if the answer lacks it', {}, '0'],
])('a station’s stock is %s', (_, orderData, stock) => {
  simulate()
  const props = { orderData, workAdmin: [], isBoss: true }
  for (const figures of [mount(CardOrderFigures, { props }), mount(FuelUreaFigures, { props })])
    expect(figures.text()).toContain(`${stock}库存油量(L)`)
})
