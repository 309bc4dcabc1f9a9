import { baseKeymap, chainCommands, exitCode, toggleMark } from 'prosemirror-commands'
import { history, redo, undo } from 'prosemirror-history'
import { keymap } from 'prosemirror-keymap'
import { DOMParser, DOMSerializer, Fragment, Slice, type Node } from 'prosemirror-model'
import { EditorState } from 'prosemirror-state'
import { EditorView } from 'prosemirror-view'
import { cleanHtml } from '@/utils/cleanHtml'
import { schema } from './articleSchema'
import { createPicture } from './pictureView'
import { deleteBackward, stepBeside } from './units'

/** The input of an article's body: HTML in, HTML out. */
export interface ArticleHandle {
  getContent: () => { html: string; text: string }
  setContent: (html: string) => void
  toggleBold: () => void
  insertPicture: (src: string) => void
  insertDivider: () => void
  undo: () => void
  destroy: () => void
}

interface Options {
  label: string
  /** What stands at the cursor now, whether anything is written at all, and whether that has just changed. */
  onChange: (state: { isBold: boolean; isEmpty: boolean; isEdit: boolean }) => void
}

const { paragraph, image, whole, horizontal_rule: divider, hard_break: lineBreak } = schema.nodes
const { strong } = schema.marks
const breakLine = chainCommands(exitCode, ({ tr }, dispatch) => {
  dispatch?.(tr.replaceSelectionWith(lineBreak.create()).scrollIntoView())
  return true
})

export function createArticleInput(host: HTMLElement, { label, onChange }: Options): ArticleHandle {
  const plugins = [
    history(),
    keymap({ 'Mod-z': undo, 'Mod-y': redo, 'Shift-Mod-z': redo, 'Mod-b': toggleMark(strong), 'Shift-Enter': breakLine }),
    keymap(baseKeymap),
  ]
  const view: EditorView = new EditorView(host, {
    state: EditorState.create({ doc: docOf(''), plugins }),
    attributes: { role: 'textbox', 'aria-multiline': 'true', 'aria-label': label },
    nodeViews: { image: createPicture },
    handleClickOn(_view, at, node, place, tap) {
      choose(node.type === image ? view.nodeDOM(place) : undefined)
      return stepBeside(view, at, node, place, tap)
    },
    handleDOMEvents: {
      beforeinput(_view, event) {
        choose()
        return deleteBackward(view, event)
      },
    },
    transformPastedHTML: (html) => {
      const box = document.createElement('div')
      box.append(cleanHtml(html))
      // Colours of another app wouldn't suit the page.
      if (!html.includes('data-pm-slice')) for (const styled of box.querySelectorAll('[style]')) styled.removeAttribute('style')
      // A picture inside the text would make it megabytes long.
      for (const picture of box.querySelectorAll('img[src^="data:"]')) picture.remove()
      return box.innerHTML
    },
    dispatchTransaction(change) {
      view.updateState(view.state.apply(change))
      tell(change.docChanged)
    },
  })

  /** One picture at a time shows how it can be changed. */
  function choose(picture?: unknown) {
    for (const each of view.dom.querySelectorAll('.article-picture')) each.classList.toggle('is-chosen', each === picture)
  }

  function tell(isEdit: boolean) {
    const { doc, selection, storedMarks } = view.state
    const { from, to, empty, $from } = selection
    const isBold = empty ? Boolean(strong.isInSet(storedMarks ?? $from.marks())) : doc.rangeHasMark(from, to, strong)
    onChange({ isBold, isEmpty: !doc.textContent.trim() && !hasMedia(doc), isEdit })
  }

  /** The writer goes on in a line behind it. */
  function insertBlock(node: Node) {
    const blocks = new Slice(Fragment.from([node, paragraph.create()]), 0, 0)
    view.focus()
    view.dispatch(view.state.tr.replaceSelection(blocks).scrollIntoView())
  }

  return {
    getContent: () => ({ html: htmlOf(view.state.doc), text: view.state.doc.textBetween(0, view.state.doc.content.size, '\n') }),
    setContent(html) {
      view.updateState(EditorState.create({ doc: docOf(html), plugins }))
      tell(true)
    },
    toggleBold() {
      toggleMark(strong)(view.state, view.dispatch)
      view.focus()
    },
    insertPicture: (src) => insertBlock(paragraph.create(null, image.create({ src }))),
    insertDivider: () => insertBlock(divider.create()),
    undo: () => void undo(view.state, view.dispatch),
    destroy: () => view.destroy(),
  }
}

function hasMedia(doc: Node): boolean {
  let isFound = false
  doc.descendants(({ type }) => void (isFound ||= type === image || type === whole))
  return isFound
}

/** An empty line is a paragraph with a break: readers' browsers show no other. */
const emptyLine = '<p><br></p>'

function docOf(html: string): Node {
  const text = cleanHtml(html)
  for (const line of text.querySelectorAll('p')) if (line.innerHTML === '<br>') line.replaceChildren()
  // There has to be a line to go on in.
  if (text.lastElementChild?.matches('hr, table, video, audio, pre')) text.append(document.createElement('p'))
  return DOMParser.fromSchema(schema).parse(text, { preserveWhitespace: true })
}

function htmlOf(doc: Node): string {
  const box = document.createElement('div')
  box.append(DOMSerializer.fromSchema(schema).serializeFragment(doc.content))
  for (const line of box.querySelectorAll('p:empty')) line.outerHTML = emptyLine
  return box.innerHTML
}
