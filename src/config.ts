/**
 * Every fixed setting of the app. What differs between deployments comes from the build's environment, by the names that
 * `env.d.ts` declares; without any the app talks to the server that it came from. The local backend reads this file too.
 */

/** The backend has no build environment, and no page. */
const environment = (import.meta.env ?? {}) as Partial<ImportMetaEnv>
const { protocol, hostname, port, origin } = globalThis.location ?? new URL('http://127.0.0.1:8080')

export const BASE_URL = environment.VITE_BASE_URL ?? origin + '/api/main'
export const MALL_BASE_URL = environment.VITE_MALL_BASE_URL ?? origin + '/api/mall'
export const IM_BASE_URL = environment.VITE_IM_BASE_URL ?? origin + '/api/im'

/** The assistant is a service of its own. The key opens it and goes nowhere else: no log, no address, no text on the screen. */
export const AI_BASE_URL = environment.VITE_AI_BASE_URL ?? origin + '/api/ai'
export const AI_API_KEY = environment.VITE_AI_API_KEY ?? '0'.repeat(48)

/** Salt of the request signature, shared with the servers. */
export const sign = environment.VITE_SIGN ?? 'paws share'

export const SCHEME = environment.VITE_SCHEME ?? ''
export const H5_BASE = environment.VITE_H5_BASE ?? origin + '/#'
export const ORIGIN_ID = ''
/** Where users say what they think of the app, and the app's name there; without an address nothing leads there. */
export const feedbackAddress = environment.VITE_FEEDBACK_URL ?? ''
export const PRODUCT_ID = environment.VITE_PRODUCT_ID ?? ''

/** Where uploads go, and where everybody sees them: a bucket of the object store, or any address that takes the same forms. */
export const Bucket = environment.VITE_BUCKET ?? ''
export const Region = environment.VITE_BUCKET_REGION ?? 'ap-guangzhou'
export const BUCKET_URL = environment.VITE_BUCKET_URL ?? (Bucket ? `https://${Bucket}.cos.${Region}.myqcloud.com` : origin + '/bucket')
export const cloudSpaceConfig = { provider: '', spaceId: '', clientSecret: '' }

export const storageKey = {
  sessionUserInfo: 'sessionUserInfo',
  sessionShopInfo: 'sessionShopInfo',
  token: 'token',
  userId: 'userId',
  cart: 'shoppingCart',
  /** Goods of people who have used this phone before: they go back into the cart when their owner logs in again. */
  waitingCart: 'waitingCart',
  /** Whether this phone's user was asked to allow notifications. */
  askedForNotifications: 'askedForNotifications',
  /** Each followed by the writer's id. */
  postDraft: 'cat_trends_draft_',
  articleDraft: 'draft_article_',
  questionDraft: 'draft_question_',
  goodsDraft: 'draft_goods_',
  /** With the question before the writer; with the kind of record; with the theme. */
  answerDraft: 'draft_answer_',
  diaryDraft: 'draft_diary_',
  themeDraft: 'draft_theme_',
  /** What was paid without an answer; followed by the payer's id and the purse. */
  doubt: 'doubt_',
} as const

/** The user id of the customer service, as the servers know it. */
export const serviceId = '000000000'

export const unauthPath = '/pages/login/login-yzm'
export const homePath = '/pages/home/home'

export const IMConfig = {
  /** Encrypted where the page is: a browser refuses anything else, and the address carries the token. */
  protocol: protocol === 'https:' ? 'wss://' : 'ws://',
  IP: environment.VITE_IM_IP ?? hostname,
  port: environment.VITE_IM_PORT ?? port,
  method: 'GET',
  httpBase: environment.VITE_IM_HTTP_BASE ?? origin,
}

/** Lets the app, whoever uses it, into the chat server's socket. */
export const imAccess = {
  userName: environment.VITE_IM_USER ?? 'lumeko',
  password: environment.VITE_IM_PASSWORD ?? 'lumeko',
}

export const STAFF = { WEBSITE: '', H5: '', QQ: '', EMAIL: '', ABOUTURL: '' }
/** Who stands behind the app. The number under which its site is registered is the operator's. */
export const imprint = ['Lumeko 版权所有', '未经许可，不得转载或使用本应用的内容', environment.VITE_FILING ?? '网站备案号：暂无']
export const templates = { follow: '', praise: '', comment: '', petBirthday: '', petAnniversary: '' }
/**
 * Carries the calls. A phone's own engine knows the service by the app's id. Browsers are introduced at an address; from behind
 * other networks they find each other by `iceServers`, given as JSON.
 */
export const agora = {
  appId: environment.VITE_AGORA_APP_ID ?? '',
  address: environment.VITE_CALL_URL ?? origin.replace('http', 'ws') + '/calls',
  iceServers: JSON.parse(environment.VITE_ICE_SERVERS ?? '[]') as RTCIceServer[],
}
/** The web service that knows the places around a point. A key of 32 zeros is none: then the local backend plays the service. */
export const amapKey = environment.VITE_AMAP_KEY ?? '0'.repeat(32)
export const amapAddress = environment.VITE_AMAP_URL ?? (Number(amapKey) === 0 ? origin + '/api/amap' : 'https://restapi.amap.com')

/** Sent by `sendMobileCode` when its caller names no picture code. */
export const defaultImageCode = environment.VITE_IMAGE_CODE ?? '1234'

export const appVersion = { version: '2.8.8', versionCode: 288 }
