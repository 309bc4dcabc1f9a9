import { keepFile } from './localFiles'

/** The maximum length of a recording, in milliseconds. After this time, the recording ends by itself. */
const longest = 60_000
/** The formats for recordings. The first one is preferred, because older phones can't play the second one. */
const types = ['audio/mp4;codecs=mp4a.40.2', 'audio/webm;codecs=opus']

export interface Recording {
  stop: () => void
  /** Resolves with the path of the file when the recording has ended. */
  path: Promise<string>
}

/** Starts a recording. Rejects if there is no microphone or the user doesn't allow it. */
export async function startRecording(): Promise<Recording> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(microphone, { mimeType: types.find((type) => MediaRecorder.isTypeSupported(type)), audioBitsPerSecond: 32_000 })
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  const path = new Promise<string>((resolve, reject) => {
    recorder.onstop = () => resolve(keepFile(new Blob(parts, { type: recorder.mimeType })))
    recorder.onerror = () => reject(new Error('录音失败，请重试'))
  })
  const stop = () => {
    clearTimeout(limit)
    if (recorder.state !== 'inactive') recorder.stop()
    microphone.getTracks().forEach((track) => track.stop())
  }
  const limit = setTimeout(stop, longest)
  recorder.start()
  return { stop, path }
}
