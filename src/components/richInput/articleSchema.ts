import { Schema, type Attrs, type DOMOutputSpec, type Node } from 'prosemirror-model'
import { cleanHtml } from '@/utils/cleanHtml'
import { unit } from './units'

const alignments = ['center', 'right', 'justify']
const alignOf = (element: HTMLElement): Attrs => ({ align: alignments.find((align) => element.style.textAlign === align) ?? null })
const aligned = (tag: string, { attrs: { align } }: Node): DOMOutputSpec => (align ? [tag, { style: `text-align: ${align}` }, 0] : [tag, 0])
const headings = [1, 2, 3, 4, 5, 6]

const mark = (tag: string, ...others: string[]) => ({
  parseDOM: [tag, ...others].map((name) => ({ tag: name })),
  toDOM: (): DOMOutputSpec => [tag, 0],
})
const colour = (property: 'color' | 'background-color') => ({
  attrs: { value: {} },
  parseDOM: [{ style: property, getAttrs: (value: string) => ({ value }) }],
  toDOM: ({ attrs: { value } }: { attrs: Attrs }): DOMOutputSpec => ['span', { style: `${property}: ${value}` }, 0],
})
const block = (tag: string, content: string) => ({ group: 'block', content, parseDOM: [{ tag }], toDOM: (): DOMOutputSpec => [tag, 0] })

/** The elements that an article can contain. The toolbar can't create all of them, but articles from other editors can have them. */
export const schema = new Schema({
  nodes: {
    doc: { content: 'block+' },
    paragraph: {
      group: 'block',
      content: 'inline*',
      attrs: { align: { default: null } },
      parseDOM: [{ tag: 'p', getAttrs: alignOf }],
      toDOM: (node) => aligned('p', node),
    },
    heading: {
      group: 'block',
      content: 'inline*',
      attrs: { level: { default: 2 }, align: { default: null } },
      parseDOM: headings.map((level) => ({ tag: `h${level}`, getAttrs: (element) => ({ level, ...alignOf(element) }) })),
      toDOM: (node) => aligned(`h${node.attrs.level}`, node),
    },
    blockquote: block('blockquote', 'block+'),
    bullet_list: block('ul', 'list_item+'),
    ordered_list: {
      ...block('ol', 'list_item+'),
      attrs: { start: { default: null } },
      parseDOM: [{ tag: 'ol', getAttrs: (list) => ({ start: list.getAttribute('start') }) }],
      toDOM: ({ attrs }) => ['ol', attrs, 0],
    },
    // Without `definingForContent`, the first item of a pasted list could become a normal paragraph.
    list_item: { ...block('li', 'paragraph block*'), group: undefined, definingForContent: true },
    /** An element that can be deleted, but not edited. */
    whole: {
      ...unit,
      group: 'block',
      attrs: { html: {} },
      parseDOM: ['table', 'video', 'audio', 'pre'].map((tag) => ({ tag, getAttrs: (element) => ({ html: element.outerHTML }) })),
      toDOM: ({ attrs: { html } }) => cleanHtml(html).firstElementChild ?? ['p'],
    },
    horizontal_rule: { ...unit, group: 'block', parseDOM: [{ tag: 'hr' }], toDOM: () => ['hr'] },
    text: { group: 'inline' },
    image: {
      ...unit,
      group: 'inline',
      inline: true,
      attrs: { src: {}, alt: { default: null }, width: { default: null }, height: { default: null } },
      parseDOM: [{ tag: 'img[src]', getAttrs: (picture) => Object.fromEntries(['src', 'alt', 'width', 'height'].map((name) => [name, picture.getAttribute(name)])) }],
      toDOM: ({ attrs }) => ['img', attrs],
    },
    hard_break: { group: 'inline', inline: true, parseDOM: [{ tag: 'br' }], toDOM: () => ['br'] },
  },
  marks: {
    link: { attrs: { href: {} }, inclusive: false, parseDOM: [{ tag: 'a[href]', getAttrs: (link) => ({ href: link.getAttribute('href') }) }], toDOM: ({ attrs }) => ['a', attrs, 0] },
    strong: mark('strong', 'b'),
    em: mark('em', 'i'),
    underline: mark('u'),
    strike: mark('s', 'del', 'strike'),
    colour: colour('color'),
    background: colour('background-color'),
  },
})
