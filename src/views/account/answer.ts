import purify from 'dompurify'
import { getPageBaseUrl } from '@/utils/page'

/** An answer as its author wrote it: a text, or markup of which nothing can run. */
export function answerContent(content: string): Node {
  const hasMarkup = /<[a-z!/]/i.test(content)
  return hasMarkup
    ? purify.sanitize(content, { RETURN_DOM_FRAGMENT: true })
    : document.createTextNode(content)
}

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
