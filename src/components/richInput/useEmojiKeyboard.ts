import { ref } from 'vue'

const keyboardTime = 300

/** The emoji take turns with the keyboard in the same place, and stay until it has covered them, so that nothing jumps. */
export function useEmojiKeyboard(input: () => { blur: () => void } | null) {
  const hasEmoji = ref(false)
  let uncovering = 0

  function onFocus() {
    uncovering = window.setTimeout(() => (hasEmoji.value = false), keyboardTime)
  }

  function openEmoji() {
    clearTimeout(uncovering)
    hasEmoji.value = true
    input()?.blur()
  }

  return { hasEmoji, onFocus, openEmoji }
}
