import { onScopeDispose, shallowReactive } from 'vue'
import { useAction } from '@/composables/useAction'
import { useAppEvent } from '@/composables/useAppEvent'
import { dropFile } from '@/platform/localFiles'
import { onHide } from '@/platform/page'
import { startRecording, type Recording } from '@/platform/recorder'
import { systemInfo } from '@/platform/system'
import { getSrc, oncePlay, stop as stopPlaying } from '@/player/audio'
import { askForMicrophone, judgeAndroidPermission } from '@/utils/permission'

/** Records a sound that the user can play and send. It is deleted when the component is unmounted. */
export function useRecording() {
  const sound = shallowReactive({ isRecording: false, seconds: 0, path: '' })
  const action = useAction()
  let current: Recording | undefined
  let isGone = false

  const start = () => action.run(record, { failure: '录音失败，请重试' })

  async function record() {
    // On Android, if the user hasn't allowed the microphone yet, this tap only asks for the permission. The user must then tap again.
    if (systemInfo.platform === 'android' && !judgeAndroidPermission('RECORD')) return askForMicrophone()
    current = await startRecording().catch((error: unknown) => {
      if (!(error instanceof DOMException && error.name === 'NotAllowedError')) throw error
      return undefined
    })
    if (!current) return askForMicrophone()
    if (isGone) return current.stop()

    drop()
    Object.assign(sound, { isRecording: true, seconds: 0 })
    const ticker = setInterval(() => sound.seconds++, 1000)
    try {
      // The recording also stops by itself after a minute.
      sound.path = await current.path
      if (isGone) drop()
    } finally {
      clearInterval(ticker)
      current.stop()
      sound.isRecording = false
    }
  }

  const stop = () => current?.stop()
  // The app must not record while the user doesn't see it.
  onHide(stop)
  useAppEvent('appHide', stop)

  /** Plays the sound from the start, even if it is already playing. */
  function play() {
    stopPlaying()
    oncePlay(sound.path)
  }

  function drop() {
    if (sound.path && getSrc() === sound.path) stopPlaying()
    dropFile(sound.path)
    sound.path = ''
  }

  onScopeDispose(() => {
    isGone = true
    stop()
    drop()
  })

  return { sound, action, start, stop, play, drop }
}
