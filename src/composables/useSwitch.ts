import { shallowRef, toRaw } from 'vue'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { openLogin } from '@/utils/openLogin'
import { useAction } from './useAction'

export interface Switch<Item> {
  isBusy: (item: Item) => boolean
  /** Returns true if the action ended without an error. */
  toggle: (item: Item) => Promise<boolean>
}

/**
 * Buttons that act on an item with one tap, such as like, follow or mute. `work` is the action of the button, such as sending a like.
 * Show `isBusy` on the button: `:aria-busy="likes.isBusy(card)"`.
 */
export function useSwitch<Item extends object>(work: (item: Item) => Promise<unknown>, failure?: string): Switch<Item> {
  const user = useUserStore()
  const action = useAction()
  const tapped = shallowRef<Item>()

  return {
    isBusy: (item) => action.isBusy && toRaw(item) === tapped.value,
    async toggle(item) {
      if (!user.isLogin) openLogin()
      else if (action.isBusy) toast('操作频繁稍等下')
      else {
        tapped.value = toRaw(item)
        return (await action.run(() => work(item), { failure })) === true
      }
      return false
    },
  }
}
