import { computed, onScopeDispose, reactive, shallowReactive } from 'vue'
import type { MediaItem } from '@/api/records'
import { dropFile } from '@/platform/localFiles'
import { toast } from '@/platform/notices'
import { chooseImage, chooseVideo, cutOffText, newRecord, previewImage, storePicture, storeVideo, type MediaRecord } from '@/media'
import { delay } from '@/utils/delay'
import { reasonOf } from '@/utils/reasonOf'

interface Wishes {
  /** The maximum number of pictures. If the maximum is 1, a new picture replaces the old picture. */
  pictures?: number
  /** The maximum length of a video, in seconds. */
  videoSeconds?: number
  /** A small copy of each picture is uploaded, too. */
  hasSmallCopy?: boolean
  /** Large pictures are reduced before the upload. */
  isReduced?: boolean
  /** The user can only choose pictures from the album, not take new ones with the camera. */
  isFromAlbum?: boolean
  /** The message after a failed upload, unless the phone is offline. If it isn't set, the reason of the failure is shown. */
  failureText?: string
}

export interface MediaEntry extends MediaRecord {
  id: number
  kind: 'picture' | 'video'
  /** The uploaded picture that this entry replaces. If the upload of this entry fails, the form shows `former` again. */
  former?: MediaItem
}

let lastId = 0

/**
 * The pictures or the video of a form. They upload while the user fills in the rest. If an upload fails, its entry is removed and the user
 * sees a message. A lost connection only delays the upload.
 */
export function useMediaEntries({ pictures = 0, videoSeconds = 0, hasSmallCopy = true, isReduced = false, isFromAlbum = false, failureText }: Wishes) {
  const isSingle = pictures === 1
  const entries = shallowReactive<MediaEntry[]>([])
  /** The functions that stop the uploads, by the ids of the entries. */
  const stops = new Map<number, () => void>()
  let failures = 0

  /** True after the form was closed, which can happen while the phone's file picker is open. */
  let isGone = false
  onScopeDispose(() => {
    isGone = true
    stops.forEach((stop) => stop())
  })

  const hasVideo = computed(() => entries.some(({ kind }) => kind === 'video'))
  /** True if at least one entry is uploaded, so that a draft can contain the entry. */
  const hasStored = computed(() => entries.some(({ finished }) => finished))
  const isUploading = computed(() => entries.some(({ finished }) => !finished))
  const freePlaces = computed(() => pictures - ofKind('picture').length)

  /** Returns true if the user has chosen a picture. */
  async function pickPictures(): Promise<boolean> {
    const count = isSingle ? 1 : freePlaces.value
    const picked = await chooseImage({ count, sourceType: isFromAlbum ? ['album'] : undefined }).catch(() => undefined)
    if (!picked?.tempFiles.length || isGone) return false
    const replaced = isSingle ? entries[0] : undefined
    const former = replaced?.finished ? stored('picture')[0] : replaced?.former
    clear(isSingle ? undefined : 'video')
    for (const file of picked.tempFiles.slice(0, freePlaces.value)) {
      upload(add('picture', newRecord(file.path), former), (entry, signal) => storePicture(entry, file, { hasSmallCopy, isReduced, signal }))
    }
    return true
  }

  /** Returns true if the user has chosen a video, even if it is too long for the form. */
  async function pickVideo(): Promise<boolean> {
    const picked = await chooseVideo().catch(() => undefined)
    if (!picked || isGone) return false
    if (picked.duration > videoSeconds) {
      dropFile(picked.tempFilePath)
      toast(`请选择${videoSeconds}秒以下的视频!`)
      return true
    }
    clear()
    upload(add('video', newRecord(picked.tempFilePath, picked)), (entry, signal) => storeVideo(entry, picked, signal))
    return true
  }

  /** Adds pictures or videos that are already uploaded, for example those of a draft. */
  function restore(kind: MediaEntry['kind'], items: MediaItem[]) {
    for (const item of items) {
      add(kind, { ...newRecord(item.mediaUrl), ...item, thumb: item.smallUrl || item.mediaUrl, percent: 100, finished: true })
    }
  }

  function add(kind: MediaEntry['kind'], record: MediaRecord, former?: MediaItem): MediaEntry {
    const entry = shallowReactive({ ...record, kind, former, id: (lastId += 1) })
    entries.push(entry)
    return entry
  }

  function upload(entry: MediaEntry, work: (entry: MediaEntry, signal: AbortSignal) => Promise<void>) {
    const stopper = new AbortController()
    const { signal } = stopper
    const fail = (error: unknown) => {
      if (signal.aborted) return
      failures += 1
      console.error('A picture or video was not uploaded', error)
      const isShown = entries.includes(entry)
      remove(entry)
      if (isShown && entry.former) restore('picture', [entry.former])
      toast(navigator.onLine ? failureText || reasonOf(error) || '文件上传失败,请稍后尝试' : '网络连接断开，请检查网络设置')
    }
    const ending = work(entry, signal).catch(fail)
    stops.set(entry.id, () => {
      stopper.abort()
      void ending.then(() => [entry.localUrl, entry.thumb].forEach(dropFile))
    })
  }

  /** Waits for all uploads. Returns false if the form is closed. Also returns false, and shows a message, if an upload fails or waits for the network. */
  async function untilStored(): Promise<boolean> {
    const before = failures
    while (isUploading.value && !isGone && failures === before) {
      if (entries.some(({ waitsForNetwork }) => waitsForNetwork)) {
        toast(cutOffText)
        return false
      }
      await delay(100)
    }
    return !isGone && failures === before
  }

  function remove(entry: MediaEntry) {
    const place = entries.indexOf(entry)
    if (place >= 0) entries.splice(place, 1)
    stops.get(entry.id)?.()
    stops.delete(entry.id)
  }

  function clear(kind?: MediaEntry['kind']) {
    for (const entry of kind ? ofKind(kind) : [...entries]) remove(entry)
  }

  /**
   * Replaces the entries with the entries of another draft. The old entries continue to upload, because the user may return to the old
   * draft.
   */
  function swap(others: MediaEntry[] = []) {
    entries.splice(0, entries.length, ...others.filter(({ id, finished }) => finished || stops.has(id)))
  }

  function move(entry: MediaEntry, place: number) {
    const from = entries.indexOf(entry)
    if (from >= 0) entries.splice(place, 0, ...entries.splice(from, 1))
  }

  function ofKind(wanted: MediaEntry['kind']) {
    return entries.filter(({ kind }) => kind === wanted)
  }

  /** Returns the entries for the server in the order of the grid, without those that are still uploading. */
  function stored(wanted: MediaEntry['kind']): MediaItem[] {
    const finished = ofKind(wanted).filter((entry) => entry.finished)
    return finished.map(({ mediaUrl, smallUrl, width, height }, sortNo) => ({ sortNo, mediaUrl, smallUrl, width, height }))
  }

  function preview(entry: MediaEntry) {
    const shown = ofKind('picture')
    previewImage({ current: shown.indexOf(entry), urls: shown.map(({ localUrl }) => localUrl) })
  }

  return reactive({
    entries, takesVideo: videoSeconds > 0, isSingle, hasVideo, hasStored, isUploading, freePlaces,
    pickPictures, pickVideo, untilStored, restore, remove, clear, swap, move, stored, preview,
  })
}
