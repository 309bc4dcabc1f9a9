import type { HttpResponse } from '@/platform/http'
import { notice, toast } from '@/platform/notices'

/** Caches the latest responses for use without a network. The cache is deleted when the session ends, because the content is private. */

const storeName = 'replies'
const most = 100

/** The API calls whose responses are cached. Of a list, only the first page of results is cached. */
const worthKeeping = [
  '/sysConfig/list', '/bannerInfo/list', '/dynamicInfo/cardList', '/circleInfo/topHotList', '/attentionInfo/portalList',
  '/userStar/myListCount', '/userStar/circleCount', '/petInfo/list', '/userSignRecord/isSign',
  '/dynamicInfo/getByIdInfo', '/dynamicInfo/relatedList', '/articleInfo/getById',
  '/questionInfo/detail', '/questionReply/replyList', '/questionReply/detail',
  '/commentInfo/list', '/praiseLog/simpleList', '/userStar/isStar', '/attentionInfo/getByUserIdV2',
]

interface Call {
  url: string
  data?: { pageNo?: number }
}

function keyOf({ url, data = {} }: Call): string | undefined {
  const { pathname } = new URL(url)
  const isKept = 'caches' in globalThis && (data.pageNo ?? 1) === 1 && worthKeeping.some((path) => pathname.endsWith(path))
  return isKept ? `${pathname}?${encodeURIComponent(JSON.stringify(data))}` : undefined
}

/** True after the app has shown the message that the content is old. The next response from the server resets it. */
let isTold = false

export async function keepReply(call: Call, { data, statusCode }: HttpResponse): Promise<void> {
  if (!statusCode) return
  isTold = false
  const key = keyOf(call)
  if (!key) return
  const text = JSON.stringify(data)
  const store = await caches.open(storeName)
  await store.put(key, new Response(text))
  const [oldest, ...later] = await store.keys()
  if (oldest && later.length >= most) await store.delete(oldest)
}

/** Returns the cached response to a call, if any. */
export async function findReply(call: Call): Promise<HttpResponse | undefined> {
  const key = keyOf(call)
  const kept = key && (await caches.match(key, { cacheName: storeName }))
  if (!kept) return
  // Another message stays on the screen, because it may be about the user's last action.
  if (!isTold && !notice.isShown) {
    toast('网络连接断开，显示的是上次的内容')
    isTold = true
  }
  return { data: await kept.json(), statusCode: 0, header: {} }
}

export async function forgetReplies(): Promise<void> {
  await globalThis.caches?.delete(storeName)
}
