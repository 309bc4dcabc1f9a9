import { closeHistory } from 'prosemirror-history'
import type { Node } from 'prosemirror-model'
import type { EditorView, NodeView } from 'prosemirror-view'

/** The minimum width when the user resizes a picture, in percent of the line. */
const smallest = 20

/** A picture in the article editor. A selected picture has a corner for resizing and a button for removing. */
export function createPicture(node: Node, view: EditorView, getPos: () => number | undefined): NodeView {
  const dom = Object.assign(document.createElement('span'), { className: 'article-picture' })
  const picture = document.createElement('img')
  const corner = Object.assign(document.createElement('button'), { className: 'picture-corner', type: 'button', ariaLabel: '拖动改变图片大小' })
  const remover = Object.assign(document.createElement('button'), { className: 'picture-remover', type: 'button', ariaLabel: '删除图片' })
  remover.dataset.sign = '×'
  dom.append(picture, corner, remover)

  /** Starts a change that has its own undo step. */
  const step = () => closeHistory(view.state.tr)

  function show({ attrs: { src, alt, width } }: Node) {
    if (picture.getAttribute('src') !== src) picture.src = String(src)
    picture.alt = String(alt ?? '')
    // A width without a unit ("300") is in pixels. A percentage ("50%") is used as it is.
    resize(width ? String(width).replace(/\d$/, '$&px') : '')
  }

  function resize(width: string) {
    dom.style.width = width
    dom.dataset.size = width.endsWith('%') ? width : ''
  }

  /** Resizes the picture while its corner is dragged. The new width is only saved in the article when the drag ends. */
  corner.onpointerdown = ({ pointerId, clientX }) => {
    const own = dom.offsetWidth
    const line = dom.parentElement?.clientWidth ?? own
    let width = ''
    corner.setPointerCapture(pointerId)
    corner.onpointermove = (move) => {
      const part = ((own + move.clientX - clientX) / line) * 100
      resize((width = `${Math.round(Math.min(Math.max(part, smallest), 100))}%`))
    }
    corner.onlostpointercapture = () => {
      corner.onpointermove = null
      const place = getPos()
      if (width && place !== undefined) view.dispatch(step().setNodeMarkup(place, null, { ...node.attrs, width, height: null }))
    }
  }
  // Prevents the browser's own scrolling. Otherwise, browsers treat a quick drag as a scroll, and may ignore a tap right after it.
  corner.addEventListener('touchmove', (move) => move.preventDefault(), { passive: false })
  remover.onclick = () => {
    const place = getPos()
    if (place !== undefined) view.dispatch(step().delete(place, place + node.nodeSize))
  }

  show(node)
  return {
    dom,
    update(next) {
      if (next.type !== node.type) return false
      show((node = next))
      return true
    },
    stopEvent: ({ target }) => target === corner || target === remover,
    ignoreMutation: () => true,
  }
}
