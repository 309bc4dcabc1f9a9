import { keepFile } from './localFiles'

/** The phone's sound recorder. A recording ends by itself after a minute. */
const longest = 60_000
/** The first that the browser can write. Sound of the last kind is opened by newer phones only. */
const types = ['audio/mp4;codecs=mp4a.40.2', 'audio/webm;codecs=opus']

export interface Recording {
  stop: () => void
  /** The file's path, once the recording has ended. */
  path: Promise<string>
}

/** Resolves when the recording has begun; rejects without a microphone or the right to use it. */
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
