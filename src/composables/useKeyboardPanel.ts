import { ref } from 'vue'

/** Milliseconds until the keyboard is open and covers the panel. */
const keyboardTime = 300

/**
 * Panels that are shown in place of the keyboard, such as the emoji panel. `panel` is the name of the open panel. When the
 * keyboard opens, the panel stays until the keyboard covers it, so that the page doesn't jump.
 */
export function useKeyboardPanel<Name extends string>(input: () => { blur: () => void } | null | undefined) {
  const panel = ref<Name>()
  let uncovering = 0

  function onFocus() {
    uncovering = window.setTimeout(() => (panel.value = undefined), keyboardTime)
  }

  function openPanel(name: Name) {
    clearTimeout(uncovering)
    panel.value = name
    input()?.blur()
  }

  return { panel, onFocus, openPanel }
}
