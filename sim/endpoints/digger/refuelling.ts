/*
 * Keeps a list of refuelling declarations per world, pages through it by user and adds to it. The
 * list starts with 14 entries, one for each of the 14 days before today, with oil running 180,
 * 195, 210, 225, 240 and then again from 180. New declarations go to the front, which keeps the
 * newest first.
 */
import dayjs from 'dayjs'
import type { Declaration } from '@/api/endpoints/digMachine'
import { sameId } from '../../../src/utils/loose.ts'
import { Role } from '../../../src/utils/roles.ts'
import { companiesOf } from '../../data/diggerSettings.ts'
import { excavatorOf } from '../../data/excavators.ts'
import { contactOf } from '../../data/people.ts'
import { newId } from '../../data/sites.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld } from '../../world.ts'

/** One a day, the newest first. */
const declarationsOf = perWorld((world) =>
  Array.from({ length: 14 }, (_, i): Declaration => ({
    id: newId(),
    user: contactOf(world.people.find(({ id }) => id === Role.diggerDriver)!),
    create_time: timeText(dayjs().subtract(i + 1, 'day')),
    oil: 180 + 15 * (i % 5),
    digger: { number: 'A01' },
    company: companiesOf(world)[i % 2],
    status: i === 2 ? -1 : 1,
    img: `refuelling/${i}.png`,
    remark: i % 3 ? '' : '午休时加满',
  })),
)

serve({
  '/diggerapi/digger/getDeclareList': (world, fields) =>
    pageOf(
      declarationsOf(world).filter(({ user }) => sameId(user?.id, fields.userId)),
      fields,
    ),
  '/diggerapi/digger/addDeclare'(world, { diggerId, companyId, oil, img, remark }, driver) {
    const company = companiesOf(world).find(({ id }) => sameId(id, companyId))
    // The driver and the company are checked before anything is stored, so a refused declaration
    // leaves the list as it was.
    if (!driver || !company) throw refuse('加油公司不存在')
    const digger = { number: excavatorOf(world, diggerId).number }
    const declared = { id: newId(), user: contactOf(driver), create_time: timeText(), status: 1 }
    declarationsOf(world).unshift({ ...declared, digger, company, oil, img, remark })
  },
})
