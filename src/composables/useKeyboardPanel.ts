import { ref } from 'vue'

const keyboardTime = 300

/**
 * Panels that take turns with the keyboard in the same place: emoji, for one. `panel` names the open one. It stays until the
 * keyboard has covered it, so that nothing jumps.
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
