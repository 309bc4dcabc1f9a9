import { markRaw, shallowReactive, type Component } from 'vue'
import { addressOf, coverPage, topPage, type OpenPage } from './pageStack'

/** A sheet, picker or viewer above the pages. Its component emits `answer` with the result. If the user goes back, the result is undefined. */
interface Layer {
  id: number
  component: Component
  /** The page to which the layer belongs. The layer is hidden while another page, such as a call, is on top. */
  page?: OpenPage
  props: object
  answer: (value?: unknown) => void
}

export const layers: Layer[] = shallowReactive([])
export const topLayer = () => layers.findLast(({ page }) => page === topPage())
let lastId = 0

/** Closes all layers, as if the user had gone back. */
export const closeLayers = () => [...layers].forEach(({ answer }) => answer())

export function openLayer<Answer>(component: Component, props: object = {}): Promise<Answer | undefined> {
  const page = topPage()
  return new Promise((resolve) => {
    const layer: Layer = {
      id: ++lastId,
      page,
      component: markRaw(component),
      props,
      answer(value) {
        const place = layers.indexOf(layer)
        if (place < 0) return
        layers.splice(place, 1)
        page?.hooks.unload.delete(close)
        uncover?.()
        resolve(value as Answer | undefined)
      },
    }
    const close = () => layer.answer()
    page?.hooks.unload.add(close)
    const uncover = page && coverPage(page, close)
    layers.push(layer)
  })
}

/**
 * Opens a layer whose code is loaded on demand: `openFetched(import('./X.vue'))`. The layer doesn't open if the user has left the page or
 * another layer has opened meanwhile.
 */
export async function openFetched<Answer>(fetched: Promise<{ default: Component }>, props: object = {}): Promise<Answer | undefined> {
  const isHere = stillHere()
  const { default: component } = await fetched
  return isHere() ? openLayer<Answer>(component, props) : undefined
}

/**
 * Call this when the user taps something. The returned function returns true if the user is still on the same page, the page's address
 * hasn't changed (it may contain the open tab), and no other layer has opened.
 */
export function stillHere(): () => boolean {
  const before = whereabouts()
  return () => whereabouts() === before
}

function whereabouts(): string {
  const page = topPage()
  return [page?.id, page && addressOf(page.route, page.query), lastId].join(' ')
}
