/*
 * Checks that searched plates are kept for each user separately, by switching the user's id
 * between mounts.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import { useUserStore } from '@/store/user'
import PlateHistory from './PlateHistory.vue'

enableAutoUnmount(afterEach)

test('a boss finds the plates that he has searched, in capitals, and not those of another', async () => {
  const user = useUserStore()
  // Mounts a new component at each call, so the plates found must have outlived the one that
  // searched.
  const plates = () =>
    mount(PlateHistory)
      .findAll('.van-cell__title')
      .map((title) => title.text())

  user.SET_INFO({ id: 2 })
  const search = mount(PlateHistory)
  await search.find('input').setValue('粤b12345')
  await search.find('form').trigger('submit')
  // Submit and Enter are both fired, yet just one `search` event is expected.
  await search.find('input').trigger('keypress', { key: 'Enter', keyCode: 13 })
  expect(search.emitted('search')).toEqual([['粤B12345']])
  expect(plates()).toEqual(['粤B12345'])
  user.SET_INFO({ id: 24 })
  expect(plates()).toEqual([])
  user.SET_INFO({ id: 2 })
  expect(plates()).toEqual(['粤B12345'])
})
