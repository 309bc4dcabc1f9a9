import { markRaw, shallowReactive, type Component } from 'vue'
import { addressOf, coverPage, topPage, type OpenPage } from './pageStack'

/**
 * What lies over the pages for a moment and gives an answer: sheets, pickers, viewers, the phone's own screens. The
 * component emits `answer` once; going back or closing its page answers with nothing.
 */
interface Layer {
  id: number
  component: Component
  /** It waits unseen while something else, a call for instance, has opened above this page. */
  page?: OpenPage
  props: object
  answer: (value?: unknown) => void
}

export const layers: Layer[] = shallowReactive([])
export const topLayer = () => layers.findLast(({ page }) => page === topPage())
let lastId = 0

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
 * For what is fetched when it is first needed: `openFetched(import('./X.vue'))`. It comes to whoever still waits for it: not
 * over another page or tab, nor over what was opened meanwhile, so that a second tap opens nothing.
 */
export async function openFetched<Answer>(fetched: Promise<{ default: Component }>, props: object = {}): Promise<Answer | undefined> {
  const isHere = stillHere()
  const { default: component } = await fetched
  return isHere() ? openLayer<Answer>(component, props) : undefined
}

/** Taken at a tap: whether the user is still where they were then. */
export function stillHere(): () => boolean {
  const before = whereabouts()
  return () => whereabouts() === before
}

function whereabouts(): string {
  const page = topPage()
  return [page?.id, page && addressOf(page.route, page.query), lastId].join(' ')
}
