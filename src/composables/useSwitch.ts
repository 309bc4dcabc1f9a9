import { shallowRef, toRaw } from 'vue'
import { toast } from '@/platform/notices'
import { useUserStore } from '@/store/modules/user'
import { openLogin } from '@/utils/openLogin'
import { useAction } from './useAction'

export interface Switch<Item> {
  isBusy: (item: Item) => boolean
  /** Gives whether the server has agreed. */
  toggle: (item: Item) => Promise<boolean>
}

/**
 * A state that one tap switches: like, follow, collect, vote, mute, pin. Only for members, one tap at a time. The control is
 * held pressed from the tap on (`:aria-busy="likes.isBusy(card)"`), and `work` shows the new state once the server has agreed.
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
