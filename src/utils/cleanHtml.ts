import DOMPurify from 'dompurify'

const FORBID_TAGS = ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog', 'svg', 'math']
const FORBID_ATTR = ['id', 'class', 'name', 'autoplay', 'popover']

/** Other people's HTML without all that could run, ask for input or look like the app. */
export function cleanHtml(html: string): DocumentFragment {
  return DOMPurify.sanitize(html, { FORBID_TAGS, FORBID_ATTR, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
}
