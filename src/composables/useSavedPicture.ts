import { appEvents } from '@/appEvents'
import { usePage } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { showFailure } from './useAction'
import { useCroppedPicture } from './useCroppedPicture'

interface Wishes {
  width: number
  height?: number
  failureText: string
  /** The kind of record to which the picture belongs. */
  kind: 'user' | 'circle'
  /** Saves the picture's URL on the server and in the record that the page shows. */
  save: (address: string) => Promise<unknown>
}

/** A picture that is saved right after the upload, even if the user has left the page. */
export function useSavedPicture({ kind, save, ...wishes }: Wishes) {
  const page = usePage()
  const user = useUserStore()
  const picture = useCroppedPicture({ ...wishes, outlivesPage: true })

  async function change() {
    const { userId } = user
    const address = await picture.pick()
    if (address && user.userId === userId) {
      await save(address).catch((error: unknown) => showFailure(error, wishes.failureText))
      // If the user is on another page by now, that page may show the old picture. This event makes it load its data again.
      if (!page.isSeen) appEvents.emit('changed', { kind })
    }
    // From now on the page shows the picture of its saved record, unless the user has already picked another picture.
    if (!picture.isUploading) picture.load()
  }

  return { picture, change }
}
