import { baseKeymap, chainCommands, exitCode, toggleMark } from 'prosemirror-commands'
import { closeHistory, history, redo, redoDepth, undo, undoDepth } from 'prosemirror-history'
import { keymap } from 'prosemirror-keymap'
import { DOMParser, DOMSerializer, Fragment, Slice, type Node } from 'prosemirror-model'
import { EditorState, Selection } from 'prosemirror-state'
import { EditorView } from 'prosemirror-view'
import { cleanHtml } from '@/utils/cleanHtml'
import { schema } from './articleSchema'
import { createPicture } from './pictureView'
import { deleteBackward, stepBeside } from './units'

/** Controls the editor of an article. Its content is HTML. */
export interface ArticleHandle {
  getContent: () => { html: string; text: string }
  setContent: (html: string) => void
  toggleBold: () => void
  insertPictures: (pictures: PlacedPicture[]) => void
  insertDivider: () => void
  /** Adds an empty paragraph after the block that contains the cursor, such as a heading, a list or a quotation. */
  insertParagraph: () => void
  /** Turns the selected text into a link. If nothing is selected, inserts the address as a link. */
  insertLink: (address: string) => void
  /** Deletes everything. The user can undo this. */
  clear: () => void
  undo: () => void
  redo: () => void
  destroy: () => void
}

/** A picture with its size, if known. Browsers use the size to reserve the space before the picture is loaded. */
export interface PlacedPicture {
  src: string
  width: number | null
  height: number | null
}

/** The state of the toolbar: whether the text at the cursor is bold, and which actions are possible. */
export interface ArticleState {
  isBold: boolean
  isEmpty: boolean
  canUndo: boolean
  canRedo: boolean
}

interface Options {
  label: string
  /** `isEdit` is true if the content has changed, and false otherwise, for example if only the cursor has moved. */
  onChange: (state: ArticleState, isEdit: boolean) => void
}

const { paragraph, image, whole, horizontal_rule: divider, hard_break: lineBreak, list_item: listItem } = schema.nodes
const { strong, link } = schema.marks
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
      // Removes colours and sizes from text that was copied in other apps. Text from this editor, which contains `data-pm-slice`, keeps them.
      if (!html.includes('data-pm-slice')) for (const styled of box.querySelectorAll('[style]')) styled.removeAttribute('style')
      // Removes pictures whose address contains the whole file, because they would make the text several megabytes long.
      for (const picture of box.querySelectorAll('img[src^="data:"]')) picture.remove()
      return box.innerHTML
    },
    transformPasted(slice) {
      let { content } = slice
      while (content.childCount === 1 && content.firstChild?.isBlock) content = content.firstChild.content
      // Text from a single block is inserted into the line at the cursor. Otherwise, a word from a list would turn an empty line into a list.
      if (content.firstChild?.isInline) return new Slice(content, 0, 0)
      // A list is inserted below this line, unless the cursor is in a list. Otherwise, its first item would become a part of the line.
      const item = slice.content.firstChild?.firstChild
      const isList = item?.type === listItem && item.firstChild?.type === paragraph
      const isInList = view.state.selection.$from.blockRange()?.parent.type === listItem
      return isList && !isInList ? new Slice(slice.content, 0, slice.openEnd) : slice
    },
    dispatchTransaction(change) {
      view.updateState(view.state.apply(change))
      tell(change.docChanged)
    },
  })

  /** Selects a picture and shows its buttons. Without an argument, deselects all pictures. */
  function choose(picture?: unknown) {
    for (const each of view.dom.querySelectorAll('.article-picture')) each.classList.toggle('is-chosen', each === picture)
  }

  function tell(isEdit: boolean) {
    const { doc, selection, storedMarks } = view.state
    const { from, to, empty, $from } = selection
    const isBold = empty ? Boolean(strong.isInSet(storedMarks ?? $from.marks())) : doc.rangeHasMark(from, to, strong)
    const isEmpty = !doc.textContent.trim() && !hasMedia(doc)
    onChange({ isBold, isEmpty, canUndo: undoDepth(view.state) > 0, canRedo: redoDepth(view.state) > 0 }, isEdit)
  }

  /** Prepares an insertion and returns the editor's state. */
  function settle() {
    // Finishes a word that is still being typed. Otherwise, the keyboard would continue the word at its old position.
    if (view.composing) view.dom.blur()
    view.focus()
    return view.state
  }

  /**
   * Inserts blocks after the selected text, which is kept. The cursor and the text after the selection move to a new paragraph below the
   * blocks.
   */
  function insertBlocks(...nodes: Node[]) {
    const blocks = new Slice(Fragment.from([...nodes, paragraph.create()]), 0, 1)
    const { tr, selection } = settle()
    view.dispatch(closeHistory(tr).setSelection(Selection.near(selection.$to, -1)).replaceSelection(blocks).scrollIntoView())
  }

  return {
    getContent: () => ({ html: htmlOf(view.state.doc), text: view.state.doc.textContent }),
    setContent(html) {
      const doc = docOf(html)
      view.updateState(EditorState.create({ doc, plugins, selection: Selection.atEnd(doc) }))
      tell(true)
    },
    toggleBold() {
      toggleMark(strong)(view.state, view.dispatch)
      view.focus()
    },
    insertPictures: (pictures) => insertBlocks(...pictures.map((picture) => paragraph.create(null, image.create({ ...picture })))),
    insertDivider: () => insertBlocks(divider.create()),
    insertParagraph() {
      const { tr, selection } = settle()
      const place = selection.$to.after(1)
      tr.insert(place, paragraph.create())
      view.dispatch(tr.setSelection(Selection.near(tr.doc.resolve(place + 1))).scrollIntoView())
    },
    insertLink(address) {
      const { tr, selection } = view.state
      const { from, to, empty } = selection
      const href = /^https?:\/\//i.test(address) ? address : `https://${address}`
      if (empty) tr.insertText(address)
      view.dispatch(closeHistory(tr).addMark(from, empty ? from + address.length : to, link.create({ href })).scrollIntoView())
      view.focus()
    },
    clear() {
      const { tr, doc } = view.state
      view.dispatch(closeHistory(tr).replaceWith(0, doc.content.size, paragraph.create()))
    },
    undo: () => void undo(view.state, view.dispatch),
    redo: () => void redo(view.state, view.dispatch),
    destroy: () => view.destroy(),
  }
}

function hasMedia(doc: Node): boolean {
  let isFound = false
  doc.descendants(({ type }) => void (isFound ||= type === image || type === whole))
  return isFound
}

/** An empty paragraph, as it is stored. It needs the `<br>`, because browsers don't show a paragraph without content. */
const emptyLine = '<p><br></p>'

function docOf(html: string): Node {
  const text = cleanHtml(html)
  for (const line of text.querySelectorAll('p')) if (line.innerHTML === '<br>') line.replaceChildren()
  // Adds a paragraph, so that the user can write below the last element.
  if (text.lastElementChild?.matches('hr, table, video, audio, pre')) text.append(document.createElement('p'))
  return DOMParser.fromSchema(schema).parse(text, { preserveWhitespace: true })
}

function htmlOf(doc: Node): string {
  const box = document.createElement('div')
  box.append(DOMSerializer.fromSchema(schema).serializeFragment(doc.content))
  for (const line of box.querySelectorAll('p:empty')) line.outerHTML = emptyLine
  return box.innerHTML
}
