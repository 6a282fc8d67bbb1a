/*
 * Checks that an order by soil ticket follows from how the truck came, not from the site's present
 * settings. Both the pictures sent and the steps back depend on the stored plate.
 */
import { expect, test, vi } from 'vitest'
import { usePlaceStore } from '@/store/place'
import { usePlaceAdminStore } from '@/store/placeAdmin'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { bySoilTicket } from './admission'

test.each([
  ['with its plate', { plateNumber: '粤B1', path: 'plate.jpg' }, false, 2, '["plate.jpg"]'],
  ['by its soil ticket alone', {}, true, 1, undefined],
])(
  'a truck that came %s goes on so when the site gets other settings meanwhile',
  async (_, plate, plateScan, pagesBack, imgPaths) => {
    const { on } = simulate({ role: Role.placeAdmin })
    const create = vi.fn((_order: unknown) => ({ status: 0 }))
    on('/api/placeorder/createOrder', create)
    const admin = usePlaceAdminStore()
    usePlaceStore().MU_Place_setSelectedProject({ id: 3 })
    admin.Mu_Place_plateCheck(plate)
    // Set contrary to the truck in both rows: off for the one with a plate, on for the one
    // without.
    admin.MU_Place_Config({ InAndOutConfig: { plateScan } })
    await bySoilTicket.send()
    // The site's id is stored as a number but sent as text.
    expect(create.mock.lastCall![0]).toHaveProperty('muckplaceId', '3')
    expect((create.mock.lastCall![0] as { imgPaths?: string }).imgPaths).toBe(imgPaths)
    expect(bySoilTicket.pagesBack()).toBe(pagesBack)
  },
)
