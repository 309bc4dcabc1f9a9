import DOMPurify from 'dompurify'

const FORBID_TAGS = ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog', 'svg', 'math']
const FORBID_ATTR = ['id', 'class', 'name', 'autoplay', 'popover']

/** Removes scripts and form fields from HTML. Also removes ids and classes, so that the HTML can't look like a part of the app. */
export function cleanHtml(html: string): DocumentFragment {
  return DOMPurify.sanitize(html, { FORBID_TAGS, FORBID_ATTR, RETURN_DOM_FRAGMENT: true }) ?? new DocumentFragment()
}
