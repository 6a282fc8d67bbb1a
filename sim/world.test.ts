/*
 * Checks how `inTurn` reorders a log of calls.
 */
import { expect, test } from 'vitest'
import { inTurn } from './world.ts'

test.each([
  ['calls that overtook each other', 'b2 a1 c3', 'a1 b2 c3'],
  ['one without a number keeps its place', 'b2 x a1', 'a1 x b2'],
  ['saves that reached the server out of order stay so', 'a3 b2 a1', 'a3 b2 a1'],
])('the log in turn: %s', (_case, arrived, shown) => {
  // In `b2` the name is b and the turn 2; `x` gives NaN, which counts as no turn.
  const calls = arrived.split(' ').map((id) => ({ id, name: id[0], turn: Number(id[1]), params: {} }))
  expect(inTurn(calls).map(({ id }) => id)).toEqual(shown.split(' '))
})
