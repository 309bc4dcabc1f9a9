import { computed, onScopeDispose, reactive, ref } from 'vue'
import { onBackPress } from '@/platform/page'

/**
 * The answer of a dialog that a page draws itself. Bind its popup with `v-model:show="sure.isOpen"`: a tap outside is a
 * cancel where the popup closes on it, and nothing where it doesn't. Going back, leaving the page and a new question
 * cancel too.
 */
export function useConfirm() {
  const isAsking = ref(false)
  let settle: ((isConfirmed: boolean) => void) | undefined

  function ask(): Promise<boolean> {
    answer(false)
    isAsking.value = true
    return new Promise((resolve) => (settle = resolve))
  }

  function answer(isConfirmed: boolean) {
    isAsking.value = false
    settle?.(isConfirmed)
    settle = undefined
  }

  onScopeDispose(() => answer(false))
  onBackPress((source) => {
    const isInTheWay = isAsking.value && source === 'button'
    answer(false)
    return isInTheWay
  })

  const isOpen = computed({ get: () => isAsking.value, set: (isWanted) => !isWanted && answer(false) })
  return reactive({ isOpen, ask, answer })
}
