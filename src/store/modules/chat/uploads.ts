import { msgTypes, type ImMessage } from '@/api/imMessage'
import { compressVideo, getVideoInfo, getVideoThumb, plainSound, uploadFile } from '@/media'
import type { Upload } from '@/media/upload'

/** Uploads the files of a message, unless that is done already, and writes their addresses into the message. */
export async function uploadFiles(message: ImMessage, persist: (work: () => Promise<string>) => Promise<string>): Promise<void> {
  const { localUrl, msgType } = message
  if (hasItsFile(message)) return
  if (!localUrl) throw new Error('文件已不在手机上，请重新发送')
  const upload = (wish: Upload) => persist(() => uploadFile(wish))
  const onProgressUpdate = ({ progress }: { progress: number }) => (message.progress = progress)

  if (msgType === msgTypes.IMG) {
    const imgUrl = await upload({ file: localUrl, onProgressUpdate })
    message.extras = { ...message.extras, imgUrl }
  } else if (msgType === msgTypes.AUDIO) {
    const voiceUrl = await upload({ file: await plainSound(localUrl) })
    message.extras = { ...message.extras, voiceUrl }
  } else if (msgType === msgTypes.VIDEO) {
    message.localThumb = await getVideoThumb({ path: localUrl })
    const file = await compressVideo({ ...message.extras, src: localUrl })
    const size = Math.ceil((await getVideoInfo({ src: file })).size * 1024)
    const videoUrl = await upload({ file, onProgressUpdate })
    // The cover is stored under the same name as the video.
    const key = videoUrl.replace(/.*\//, '').replace(/\.[^.]*$/, '')
    const thumb = await upload({ file: message.localThumb, pre: 'small/', key })
    message.extras = { ...message.extras, size, videoUrl, thumb }
  }
}

/** Returns whether the file of a message is uploaded. True for messages without a file. */
export function hasItsFile(message: ImMessage): boolean {
  if (message.msgType === msgTypes.IMG) return Boolean(message.extras.imgUrl)
  if (message.msgType === msgTypes.AUDIO) return Boolean(message.extras.voiceUrl)
  return message.msgType !== msgTypes.VIDEO || Boolean(message.extras.thumb)
}
