import type { BossConfig } from '@/api/endpoints/user'
import { listOf, sameId, type Id } from '../../../src/utils/loose.ts'
import { contactOf } from '../../data/people.ts'
import { serve } from '../../server/serve.ts'
import { perWorld } from '../../world.ts'

/** By boss. The site boss lets 王小敏 set when a release is abnormal. */
const configsOf = perWorld((): Record<Id, BossConfig | undefined> => ({
  1: { authority: { allowReleaseConfig: true } },
}))
/** By boss and right: the ids of those whom he has named. */
const namedOf = perWorld((): Record<string, Id[] | undefined> => ({ '1 5': [21], '1 8': [4], '7 4': [28] }))

const MAY_CREATE_SITES = 1

serve({
  '/api/user/getConfig': (world, { userId, type }) =>
    (type === 'muck' && configsOf(world)[userId]) || { authority: {} },
  '/api/user/setConfig': (world, { userId, muck }) => {
    configsOf(world)[userId] = { ...muck }
    for (const { create_user: boss } of world.sites)
      if (boss && sameId(boss.id, userId)) boss.config = JSON.stringify(muck)
  },
  /** Without a `type` an administrator asks for the bosses who let him create sites. */
  '/api/user/getSpecialUser': (world, { userId, type }) => {
    const isNamed = (boss: Id, right: Id, id: Id) =>
      listOf(namedOf(world)[`${boss} ${right}`]).some((one) => sameId(one, id))
    const people = world.people.filter(({ id }) =>
      type ? isNamed(userId, type, id) : isNamed(id, MAY_CREATE_SITES, userId),
    )
    return { ids: people.map(({ id }) => id), users: people.map(contactOf) }
  },
  '/api/user/setSpecialUser': (world, { userId, type, childIds }) => {
    namedOf(world)[`${userId} ${type}`] = childIds
  },
})
