import { ref } from 'vue'

/** The time from the focus of the text field until the keyboard covers the panel, in milliseconds. */
const keyboardTime = 300

/**
 * Panels that are shown in place of the keyboard, such as the emoji panel. When the keyboard opens, the panel closes a moment later, so
 * that the page doesn't jump.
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
