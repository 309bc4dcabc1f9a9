import { appEvents } from '@/appEvents'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { showFailure } from './useAction'
import { useCroppedPicture } from './useCroppedPicture'

interface Wishes {
  width: number
  height?: number
  failureText: string
  /** Of whom or what it is the picture, as calls name it. */
  kind: 'user' | 'circle'
  /** Until it has settled, the new picture shows. */
  save: (address: string) => Promise<unknown>
}

/** A picture that no button saves. A new one shows at once, and is stored and saved also when the user leaves the page before. */
export function useSavedPicture({ kind, save, ...wishes }: Wishes) {
  const page = usePage()
  const user = useUserStore()
  const picture = useCroppedPicture({ ...wishes, outlivesPage: true })

  async function change() {
    const { userId } = user
    const address = await picture.pick()
    if (address && user.userId === userId) {
      await save(address).catch((error: unknown) => showFailure(error, wishes.failureText))
      // The user has gone on to a page that still shows the former picture.
      if (!page.isSeen) appEvents.emit('changed', { kind })
    }
    // From now on the saved one shows, unless another is on its way.
    if (!picture.isUploading) picture.load()
  }

  return { picture, change }
}
