/*
 * Checks the cards of a home as plain data, without mounting anything. The first table gives a
 * place and its viewer, and expects the highlight, status, start and figures; the other tests look
 * at the order number by which a list is sorted.
 */
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { siteCard, type CardType, type Viewer, type Workplace } from './siteCard'

const site = { id: 7, title: '滨江新城', startTime: '2026-03-02 08:00:00' }
const viewer = (role: number, type: CardType, more: Partial<Viewer> = {}): Viewer => ({
  role,
  type,
  ...more,
})
/**
 * Counts are keyed by the id of the site; `place` and `zidao` are left out, so a boss reads 0 for
 * them.
 */
const released = { counts: { 7: { finish: 3, in: 4, all: 50, start: '6' } } }

// An empty `counts` has no entry for the site, so its figures are dashes, while an entry without
// fields gives zeros. The yard is matched by `project_id_FK` 7, not by its own id 1. The dumping
// site has no tickets today, so its `workTime` is not shown as a start.
test.each<[string, Workplace, Viewer, boolean, string, string, string]>([
  [
    'the site where an administrator works, before the answer',
    site,
    viewer(Role.siteAdmin, 'siteAdminType', { workplace: '7', counts: {} }),
    true,
    '上班中',
    '开工时间：未开工',
    '- - - -',
  ],
  [
    'another one of his, with releases',
    site,
    viewer(Role.siteAdmin, 'siteAdminType', { workplace: 8, ...released }),
    false,
    '管理',
    '开工时间：2026-03-02 08:00:00',
    '3 4 50 6',
  ],
  [
    'the site of a truck driver',
    site,
    viewer(Role.driver, 'siteCarDriver', { workplace: 7, ...released }),
    false,
    '签卡放行',
    '开工时间：2026-03-02 08:00:00',
    '3 50 6',
  ],
  ['a fleet boss', site, viewer(Role.carBoss, 'boss', released), true, '管理', '', '3 0 0 50'],
  [
    'a site boss, with the counts of the list',
    { ...site, count: { finish: '1' } },
    viewer(Role.siteBoss, 'boss', { counts: { 7: {} } }),
    true,
    '管理',
    '开工时间：2026-03-02 08:00:00',
    '0 0 0 0',
  ],
  [
    'the yard where its administrator works',
    { id: 1, project_id_FK: 7, workTime: '07:00', todayInCount: 5, outCount: 9 },
    viewer(Role.wareAdmin, 'wareHouseAdminType', { workplace: 7 }),
    true,
    '上班中',
    '开工时间：07:00',
    '5 0 0 9',
  ],
  [
    'a stock',
    { id: 1, material_related: { material: '碎石' }, outTotal: '2', outWeight: 31.5 },
    viewer(Role.wareBoss, 'wareHouseBoss'),
    true,
    '管理',
    '',
    '2 31.5 0',
  ],
  [
    'a dumping site without tickets today',
    { ...site, workTime: '07:00', allCount: 80 },
    viewer(Role.placeBoss, 'plateType'),
    false,
    '管理',
    '开工时间：未开工',
    '0 0 80',
  ],
])('%s', (_, place, who, isActive, status, start, values) => {
  const card = siteCard(place, who)
  expect(card).toMatchObject({ isActive, status, start })
  expect(card.figures.map(({ text }) => text).join(' ')).toBe(values)
})

test('a site whose start is unknown doesn’t come first', () => {
  // An empty date gives NaN, which would upset the sorting; it is turned into 0.
  expect(siteCard({ id: 7 }, viewer(Role.driver, 'siteCarDriver', released)).order).toBe(0)
})

test.each([
  // The site at work, then the latest start, then the order of the list.
  [Role.siteAdmin, { workplace: 4 }, [4, 2, 1, 3, 5]],
  [Role.driver, {}, [2, 1, 3, 4, 5]],
  // Most releases first.
  [Role.carBoss, {}, [1, 2, 3, 4, 5]],
])('role %i sees its sites in their order', (role, more, order) => {
  // Sites 3, 4 and 5 have no releases, so they tie at 0 and keep the order of the list. For a
  // driver, site 2 precedes site 1 because it started an hour later; for a fleet boss, 9 releases
  // put site 1 before site 2 with 1.
  const counts = { 1: { finish: 9 }, 2: { finish: 1 } }
  const sites = [3, 1, 2, 4, 5].map((id) => ({ id, startTime: `2026-03-02 0${id}:00:00` }))
  const sorted = sites
    .map((place) => ({
      id: place.id,
      order: siteCard(place, viewer(role, 'boss', { counts, ...more })).order,
    }))
    .sort((a, b) => a.order - b.order)
  expect(sorted.map(({ id }) => id)).toEqual(order)
})
