import type { HttpResponse } from '@/platform/http'
import { notice, toast } from '@/platform/notices'

/**
 * The latest replies to calls that are worth reading again without a network. They tell what a person has seen and liked, so
 * they go with the session.
 */

const storeName = 'replies'
const most = 100

/** What the tabs show first, and what one has read. Of a list only the first page is kept. */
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

/** Whether the user has been told that what they see is old. */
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

/** What the server said last time, where it can't be reached now. */
export async function findReply(call: Call): Promise<HttpResponse | undefined> {
  const key = keyOf(call)
  const kept = key && (await caches.match(key, { cacheName: storeName }))
  if (!kept) return
  // A message about what the user has just done isn't covered by this one.
  if (!isTold && !notice.isShown) {
    toast('网络连接断开，显示的是上次的内容')
    isTold = true
  }
  return { data: await kept.json(), statusCode: 0, header: {} }
}

export async function forgetReplies(): Promise<void> {
  await globalThis.caches?.delete(storeName)
}
