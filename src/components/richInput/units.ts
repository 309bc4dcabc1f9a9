import { chainCommands, deleteSelection, joinBackward } from 'prosemirror-commands'
import type { Node } from 'prosemirror-model'
import { Selection, type Command } from 'prosemirror-state'
import type { EditorView } from 'prosemirror-view'

/** Prevents a tap from selecting an element, such as a picture. Otherwise, the next typed letter would replace the element. */
export const unit = { selectable: false }

/** After a tap on a picture, moves the cursor to the side that was tapped. */
export function stepBeside(view: EditorView, _at: number, { isAtom, nodeSize }: Node, place: number, { clientX }: MouseEvent): boolean {
  const picture = isAtom && view.nodeDOM(place)
  if (!(picture instanceof HTMLElement)) return false
  const { left, width } = picture.getBoundingClientRect()
  const isBehind = clientX > left + width / 2
  const { doc, tr } = view.state
  view.dispatch(tr.setSelection(Selection.near(doc.resolve(isBehind ? place + nodeSize : place), isBehind ? 1 : -1)))
  view.focus()
  return true
}

const deleteBefore: Command = ({ selection: { empty, $from }, tr }, dispatch) => {
  const before = $from.nodeBefore
  if (!empty || !before || before.isText) return false
  dispatch?.(tr.delete($from.pos - before.nodeSize, $from.pos))
  return true
}
const backspace = chainCommands(deleteSelection, deleteBefore, joinBackward)

/**
 * Handles the delete key of phone keyboards that send no key name. The browser's own handling deletes pictures and line breaks wrongly,
 * and closes some keyboards.
 */
export function deleteBackward(view: EditorView, event: InputEvent): boolean {
  if (event.inputType !== 'deleteContentBackward' || !backspace(view.state, view.dispatch, view)) return false
  event.preventDefault()
  return true
}
