import DOMPurify from 'dompurify'

const FORBID_TAGS = ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog', 'svg', 'math']
const FORBID_ATTR = ['id', 'class', 'name', 'autoplay', 'popover']

/** Removes scripts, form fields, ids and classes from HTML. */
export function cleanHtml(html: string): DocumentFragment {
  return DOMPurify.sanitize(html, { FORBID_TAGS, FORBID_ATTR, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
}
