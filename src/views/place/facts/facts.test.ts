/*
 * Checks which measurements of a load are shown, and in which order.
 */
import { expect, test } from 'vitest'
import type { SiteOrder } from '@/api/endpoints/order'
import { loadFacts } from './facts'

/**
 * A full weighing: 40.75 less 15.2 gives 25.55 net. The rows change one or two fields of it.
 */
const weighed = { carhopper: 0, in_weight: 15.2, out_weight: 40.75, out_img_path: 'out.png' }

test.each([
  [{ ...weighed, carhopper: 2, manage_out_user_id_FK: 4 }, '方数2方'],
  [{ ...weighed, carhopper: 2 }, ''],
  [weighed, '净重25.55吨 进场车重15.2吨 出场车重40.75吨'],
  [{ ...weighed, out_img_path: '' }, '进场车重15.2吨'],
  [{ ...weighed, in_weight: undefined }, '出场车重40.75吨'],
  [{ ...weighed, out_weight: undefined }, '进场车重15.2吨 出场车重0吨'],
])('the load of %o', (order, shown) => {
  // Entries whose condition failed are falsy and are dropped here.
  const lines = loadFacts(order as SiteOrder).flatMap((fact) =>
    fact ? `${fact.label}${fact.value as string}` : [],
  )
  expect(lines.join(' ')).toBe(shown)
})
