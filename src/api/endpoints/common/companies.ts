/*
 * Finds companies by keyword, one page at a time, and adds a company from its title alone.
 */
import { post, type PagedList } from '@/api/request'
import type { Id } from '@/utils/loose'

export interface Company {
  id: Id
  title: string
}

export const companiesApi = {
  companyList: post('/api/company/list', { isCancelToken: true })<
    { keyword: string; isPage: 1; page: number; pageSize?: number },
    PagedList<Company>
  >,
  companyAdd: post('/api/company/add')<{ title: string }>,
}
