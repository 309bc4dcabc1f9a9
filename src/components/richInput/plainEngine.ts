import { baseKeymap } from 'prosemirror-commands'
import { closeHistory, history, isHistoryTransaction, redo, undo } from 'prosemirror-history'
import { keymap } from 'prosemirror-keymap'
import { Fragment, Schema, Slice, type Node } from 'prosemirror-model'
import { EditorState, Plugin, Selection, type Transaction } from 'prosemirror-state'
import { EditorView } from 'prosemirror-view'
import type { Mention } from '@/api/records'
import { getWordLength, type Contents, type Insert } from '@/utils/contents'
import { pictureOf } from '@/utils/emoji'
import { drawChip } from './drawChip'
import { deleteBackward, stepBeside, unit } from './units'

/** Controls a text input in which each mention or emoji is a picture. One key press deletes a whole picture. */
export interface InputHandle {
  load: (contents: Contents) => void
  /** Inserts a mention. If there is still an "@" at `place`, the mention replaces it. */
  insertMention: (user: Mention, place?: number) => void
  insertEmoji: (name: string) => void
  focus: () => void
  blur: () => void
  destroy: () => void
}

interface Options {
  limit?: number
  label: string
  onChange: (contents: Contents) => void
  /** Called when the user has typed an "@". `place` is its position. */
  onAt: (place: number) => void
}

/**
 * The HTML attributes of the pictures that show mentions and emoji. With ProseMirror's default, `contenteditable="false"`, the arrow keys
 * couldn't move the cursor past such a picture at the end of a line.
 */
const picture = { contenteditable: 'inherit', draggable: 'false' }
const schema = new Schema({
  nodes: {
    doc: { content: 'line+' },
    line: { content: 'inline*', toDOM: () => ['p', 0], parseDOM: [{ tag: 'p' }] },
    text: { group: 'inline' },
    mention: {
      ...unit,
      group: 'inline',
      inline: true,
      attrs: { userId: {}, userName: {} },
      toDOM: ({ attrs: { userId, userName } }) => ['img', { ...picture, class: 'input-chip', 'data-user': userId, alt: `@${userName}`, ...drawChip(userName) }],
      // Some phone keyboards join two lines by moving the HTML elements. The editor then reads the elements again, and must recognise mentions.
      parseDOM: [{ tag: 'img[data-user]', getAttrs: (chip) => ({ userId: chip.getAttribute('data-user'), userName: chip.getAttribute('alt')?.slice(1) }) }],
    },
    emoji: {
      ...unit,
      group: 'inline',
      inline: true,
      attrs: { name: {} },
      toDOM: ({ attrs: { name } }) => ['img', { ...picture, class: 'input-emoji', src: pictureOf(name), alt: name }],
      parseDOM: [{ tag: 'img.input-emoji', getAttrs: (emoji) => ({ name: emoji.getAttribute('alt') }) }],
    },
  },
})
const { line, mention, emoji } = schema.nodes

/**
 * How long the editor waits after `compositionend` before it checks the new word, in milliseconds. Without this delay, the last letters of
 * the word may still be missing.
 */
const settleTime = 30

export function createInput(host: HTMLElement, { limit = Infinity, label, onChange, onAt }: Options): InputHandle {
  /** The latest content without temporary letters. Chinese input methods insert such letters until the user has chosen a word. */
  let settled: Node
  /** The maximum length. It is higher than `limit` if the text that was loaded is already longer. */
  let mostLetters = limit

  const rules = new Plugin({
    // While the user types "你好", the text contains "nihao", which is longer. So the length is only checked when the word is finished.
    filterTransaction: ({ docChanged, doc }) => !docChanged || view.composing || lengthOf(doc) <= mostLetters,
  })
  const plugins = [history(), keymap({ 'Mod-z': undo, 'Mod-y': redo, 'Shift-Mod-z': redo }), keymap(baseKeymap), rules]
  const stateOf = (doc: Node) => EditorState.create({ doc, plugins, selection: Selection.atEnd(doc) })

  const view: EditorView = new EditorView(host, {
    state: stateOf((settled = docOf([]))),
    attributes: { role: 'textbox', 'aria-multiline': 'true', 'aria-label': label },
    dispatchTransaction,
    clipboardTextSerializer: ({ content }) => plainTextOf(contentsOf(content)),
    handleClickOn: stepBeside,
    handlePaste(_view, { clipboardData }, slice) {
      // Text that was copied from an input of the app can contain mentions and emoji.
      const hasUnits = /class="input-(chip|emoji)"/.test(clipboardData?.getData('text/html') ?? '')
      const pasted = hasUnits ? contentsOf(slice.content) : [clipboardData?.getData('text/plain').replace(/\r\n?/g, '\n') ?? '']
      // If only a photo was copied, there is no text to paste. An empty paste would delete the selected text, so it is skipped.
      if (pasted.some(Boolean)) view.dispatch(view.state.tr.replaceSelection(new Slice(linesOf(pasted), 1, 1)).setMeta('paste', true).scrollIntoView())
      return true
    },
    handleDrop: () => true,
    handleDOMEvents: {
      beforeinput: deleteBackward,
      compositionstart: () => view.dispatch(closeHistory(view.state.tr)),
      compositionend: () => void setTimeout(afterWord, settleTime),
    },
  })

  function dispatchTransaction(change: Transaction) {
    const { state, transactions } = view.state.applyTransaction(change)
    view.updateState(state)
    if (!transactions.some(({ docChanged }) => docChanged)) return
    onChange(contentsOf(state.doc.content))
    if (view.composing) return
    const isTyped = !change.getMeta('paste') && !isHistoryTransaction(change)
    settle(isTyped)
  }

  function afterWord() {
    if (view.isDestroyed || view.composing) return
    if (lengthOf(view.state.doc) > mostLetters) undo(view.state, view.dispatch)
    settle(true)
  }

  function settle(isTyped: boolean) {
    const { doc } = view.state
    const end = isTyped ? endOfChange(settled, doc) : undefined
    settled = doc
    if (end !== undefined && isAt(end - 1)) onAt(end - 1)
  }

  function isAt(place: number): boolean {
    const { doc } = view.state
    return place < doc.content.size && doc.textBetween(place, place + 1) === '@'
  }

  /**
   * Inserts a mention or an emoji, without focusing the input. So the keyboard stays as it is, and the emoji of several quick taps keep
   * their order.
   */
  function insert(node: Node, place = -1) {
    const change = closeHistory(view.state.tr)
    view.dispatch(place >= 0 && isAt(place) ? change.replaceWith(place, place + 1, node) : change.replaceSelectionWith(node, false))
    const inserted = view.nodeDOM(view.state.selection.head - 1)
    if (inserted instanceof HTMLElement) inserted.scrollIntoView({ block: 'nearest' })
  }

  return {
    load(contents) {
      mostLetters = Math.max(limit, getWordLength(contents))
      view.updateState(stateOf((settled = docOf(contents))))
      onChange(contentsOf(settled.content))
      host.scrollTop = host.scrollHeight
    },
    insertMention: ({ userId, userName }, place) => insert(mention.create({ userId, userName }), place),
    insertEmoji: (name) => insert(emoji.create({ name })),
    focus: () => view.focus(),
    blur: () => view.dom.blur(),
    destroy: () => view.destroy(),
  }
}

/** Returns the position after the inserted text, or undefined if no text was inserted. */
function endOfChange(before: Node, after: Node): number | undefined {
  const start = before.content.findDiffStart(after.content)
  const ends = before.content.findDiffEnd(after.content)
  if (start === null || !ends) return
  // If the user types the same letter again ("a" becomes "aa"), the positions from `findDiffEnd` are too low. The next line corrects the end.
  const end = ends.b + Math.max(0, start - Math.min(ends.a, ends.b))
  return end > start ? end : undefined
}

function docOf(contents: Contents): Node {
  return schema.node('doc', null, linesOf(contents))
}

function linesOf(contents: Contents): Fragment {
  const lines: Node[][] = [[]]
  for (const insert of contents) {
    if (typeof insert !== 'string') lines.at(-1)?.push(nodeOf(insert))
    else {
      const [first, ...rest] = insert.split('\n').map((text) => (text ? [schema.text(text)] : []))
      lines.at(-1)?.push(...(first ?? []))
      lines.push(...rest)
    }
  }
  return Fragment.from(lines.map((nodes) => line.create(null, nodes)))
}

function nodeOf(insert: Exclude<Insert, string>): Node {
  return 'emoji' in insert ? emoji.create({ name: insert.emoji }) : mention.create({ ...insert })
}

function contentsOf(lines: Fragment): Contents {
  const contents: Contents = []
  const write = (text: string) => {
    const last = contents.at(-1)
    if (typeof last === 'string') contents[contents.length - 1] = last + text
    else contents.push(text)
  }
  lines.forEach((each, _offset, index) => {
    if (index) write('\n')
    each.content.forEach(({ type, text, attrs }) => {
      if (text) write(text)
      else contents.push(type === emoji ? { emoji: String(attrs.name) } : { userId: String(attrs.userId), userName: String(attrs.userName) })
    })
  })
  return contents
}

function lengthOf(doc: Node): number {
  return getWordLength(contentsOf(doc.content))
}

/** Returns the plain text that other apps receive when a text is copied. */
function plainTextOf(contents: Contents): string {
  return contents.map((insert) => (typeof insert === 'string' ? insert : 'emoji' in insert ? `[${insert.emoji}]` : `@${insert.userName} `)).join('')
}
