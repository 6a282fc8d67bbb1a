import purify from 'dompurify'
import { jsbridge } from '@/api/jsbridge'

const TAGS = `p div span br hr h1 h2 h3 h4 h5 h6 blockquote pre code b strong i em u s sub sup
  ul ol li table caption thead tbody tfoot tr th td a img video source`.split(/\s+/)

/** Without `style` and `class`, which could lay something over the app's own buttons. */
const ATTRIBUTES = ['href', 'src', 'alt', 'controls', 'colspan', 'rowspan']

/** Makes a link open outside the app: a page in the app's own web view would get the native bridge. */
function leadOutside(link: HTMLAnchorElement) {
  if (!/^(https?|tel|mailto):/.test(link.href)) return link.removeAttribute('href')
  link.target = '_blank'
  link.rel = 'noopener noreferrer'
  link.addEventListener('click', (event) => {
    if (!window.trv_app) return
    event.preventDefault()
    jsbridge.openurl({ url: link.href })
  })
}

/** A server's text or markup, ready to be put into a page: nothing in it runs, and its links open outside the app. */
export function safeMarkup(content: string): Node {
  if (!/<[a-z!/]/i.test(content)) return document.createTextNode(content)
  const clean = purify.sanitize(content, {
    ALLOWED_TAGS: TAGS,
    ALLOWED_ATTR: ATTRIBUTES,
    ALLOW_DATA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  })
  // Relative links resolve to full URLs only in the page's own document.
  const fragment = document.importNode(clean!, true)
  fragment.querySelectorAll('a').forEach(leadOutside)
  return fragment
}
