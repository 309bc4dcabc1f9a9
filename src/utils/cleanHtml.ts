import DOMPurify from 'dompurify'

const FORBID_TAGS = ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog', 'svg', 'math']
const FORBID_ATTR = ['id', 'class', 'name', 'autoplay', 'popover']

/** Removes everything from other people's HTML that could run code, ask for input or look like part of the app. */
export function cleanHtml(html: string): DocumentFragment {
  return DOMPurify.sanitize(html, { FORBID_TAGS, FORBID_ATTR, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
}
