import { getPageBaseUrl } from '@/utils/page'

interface Question {
  id: string
  title: string
  /** The category's title. */
  fenleiTitle: string
}

/** What the phone's share sheet sends: a link that opens without a login. */
export function sharedAnswer(role: string, { id, title, fenleiTitle }: Question) {
  const category = fenleiTitle.length > 10 ? `${fenleiTitle.slice(0, 10)}...` : fenleiTitle
  return {
    title: `${role}常见问题`,
    content: `${category}\n${title}`,
    target_url: `${getPageBaseUrl()}questionNew/detail?${new URLSearchParams({ id, title, fenleiTitle, fromShare: '1' })}`,
  }
}
