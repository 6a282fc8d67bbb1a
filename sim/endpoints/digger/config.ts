/*
 * Serves the fleet configuration and the permissions by user id, both kept in the world, so a
 * value set by one request shows up in the next read.
 */
import { isOn } from '../../../src/utils/loose.ts'
import { permissionsOf } from '../../data/diggerSettings.ts'
import { BOSS_ID, excavatorsOf } from '../../data/excavators.ts'
import { serve } from '../../server/serve.ts'

serve({
  '/diggerapi/digger/getConfig': (world, { userId, getMyPermissions }) => ({
    ...excavatorsOf(world).config,
    ...(isOn(getMyPermissions) && { myPermissions: permissionsOf(world).get(Number(userId)) ?? '' }),
  }),
  '/diggerapi/digger/setConfig': (world, { config }) => (excavatorsOf(world).config = config),
  '/diggerapi/digger/getPermissions': (world, { userId }) => ({
    permissions: permissionsOf(world).get(Number(userId)) ?? '',
    digger_boss_id: BOSS_ID,
  }),
  '/diggerapi/digger/setPermissions': (world, { ids, permissions }) => {
    // The sent ids are the complete list: anyone left out loses his entry. An id of 3012 sets user
    // 12.
    permissionsOf(world).clear()
    // A staff entry's id is 3000 above its user's.
    for (const id of ids) permissionsOf(world).set(Number(id) - 3000, permissions)
  },
})
