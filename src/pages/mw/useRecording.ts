import { onScopeDispose, shallowReactive } from 'vue'
import { useAction } from '@/composables/useAction'
import { useAppEvent } from '@/composables/useAppEvent'
import { dropFile } from '@/platform/localFiles'
import { onHide } from '@/platform/page'
import { startRecording, type Recording } from '@/platform/recorder'
import { systemInfo } from '@/platform/system'
import { getSrc, oncePlay, stop as stopPlaying } from '@/player/audio'
import { askForMicrophone, judgeAndroidPermission } from '@/utils/permission'

/** Records one sound, to listen to and to send. It goes with the component that asked for it. */
export function useRecording() {
  const sound = shallowReactive({ isRecording: false, seconds: 0, path: '' })
  const action = useAction()
  let current: Recording | undefined
  let isGone = false

  const start = () => action.run(record, { failure: '录音失败，请重试' })

  async function record() {
    // An Android phone's question takes the tap; the next one records.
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
      // It also ends by itself, after a minute.
      sound.path = await current.path
      if (isGone) drop()
    } finally {
      clearInterval(ticker)
      current.stop()
      sound.isRecording = false
    }
  }

  const stop = () => current?.stop()
  // Nobody is listened to unawares.
  onHide(stop)
  useAppEvent('appHide', stop)

  /** From its beginning, also while it plays. */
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
