/*
 * Serves a searchable, paged list of companies and lets new ones be added if their title is not
 * taken.
 */
import type { Company } from '@/api/endpoints/common'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { perWorld } from '../../world.ts'

const names = [
  '宏达',
  '顺通',
  '鹏程',
  '金龙',
  '中建泰和',
  '华南恒基',
  '深业',
  '粤海',
  '盛世',
  '宝安联合',
  '南粤',
]
const trades = ['土石方工程有限公司', '建设集团有限公司', '市政工程有限公司']

/**
 * Eleven names in each of three trades give ids 51 to 83: with i = 1 and k = 2 the id is 51 + 11 +
 * 2 = 64.
 */
export const companiesOf = perWorld((): Company[] =>
  trades.flatMap((trade, i) =>
    names.map((name, k) => ({ id: 51 + i * names.length + k, title: name + trade })),
  ),
)

serve({
  '/api/company/list': (world, { keyword, ...page }) =>
    pageOf(
      companiesOf(world).filter(({ title }) => title.includes(keyword)),
      page,
    ),
  '/api/company/add': (world, { title }) => {
    const list = companiesOf(world)
    if (list.some((company) => company.title === title)) return refuse('该公司已存在')
    // The first company added gets 51 + 33 = 84. Ids made this way stay unique only while nothing
    // is taken off the list.
    list.unshift({ id: 51 + list.length, title })
  },
})
