/**
 * All fixed settings of the app. Settings that differ between deployments come from environment variables of the build, see `env.d.ts`.
 * Without them, the app uses the server from which it was loaded. The local backend reads this file too.
 */

/**
 * The environment variables of the build. The local backend reads this file without a build, so it has none of them. It has no `location`
 * either.
 */
const environment = (import.meta.env ?? {}) as Partial<ImportMetaEnv>
const { protocol, hostname, port, origin } = globalThis.location ?? new URL('http://127.0.0.1:8080')

export const BASE_URL = environment.VITE_BASE_URL ?? origin + '/api/main'
export const MALL_BASE_URL = environment.VITE_MALL_BASE_URL ?? origin + '/api/mall'
export const IM_BASE_URL = environment.VITE_IM_BASE_URL ?? origin + '/api/im'

/** The assistant is a separate service. Send its key only to this service; never log it, show it or put it into an address. */
export const AI_BASE_URL = environment.VITE_AI_BASE_URL ?? origin + '/api/ai'
export const AI_API_KEY = environment.VITE_AI_API_KEY ?? '0'.repeat(48)

/** The salt of the request signatures. It must be the same in the app and on the servers. */
export const sign = environment.VITE_SIGN ?? 'paws share'

export const SCHEME = environment.VITE_SCHEME ?? ''
export const H5_BASE = environment.VITE_H5_BASE ?? origin + '/#'
export const ORIGIN_ID = ''
/** The address of the feedback site, and the id of the app on that site. Without an address, the app shows no link to the site. */
export const feedbackAddress = environment.VITE_FEEDBACK_URL ?? ''
export const PRODUCT_ID = environment.VITE_PRODUCT_ID ?? ''

/**
 * The storage for uploaded files, which everybody can read. It is a bucket of the object store, or another service that accepts the same
 * upload forms.
 */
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
  /** Cart lines of other users of this phone. They return to the cart when their owner logs in again. */
  waitingCart: 'waitingCart',
  askedForNotifications: 'askedForNotifications',
  /** The storage keys of drafts begin with these texts. The author's id follows. */
  postDraft: 'cat_trends_draft_',
  articleDraft: 'draft_article_',
  questionDraft: 'draft_question_',
  goodsDraft: 'draft_goods_',
  /** Between this text and the author's id, the key contains the id of the question. */
  answerDraft: 'draft_answer_',
  /** Between this text and the author's id, the key contains the kind of diary record. */
  diaryDraft: 'draft_diary_',
  /** Between this text and the author's id, the key contains the id of the theme. */
  themeDraft: 'draft_theme_',
  /** The keys of payments that have no response yet begin with this text. The payer's id and the name of the balance follow. */
  doubt: 'doubt_',
} as const

/** The user id of the customer service. */
export const serviceId = '000000000'

export const unauthPath = '/pages/login/login-yzm'
export const homePath = '/pages/home/home'

export const IMConfig = {
  /** Browsers refuse an unencrypted connection from an HTTPS page. */
  protocol: protocol === 'https:' ? 'wss://' : 'ws://',
  IP: environment.VITE_IM_IP ?? hostname,
  port: environment.VITE_IM_PORT ?? port,
  method: 'GET',
  httpBase: environment.VITE_IM_HTTP_BASE ?? origin,
}

/** The app's own login to the chat server, the same for all users. */
export const imAccess = {
  userName: environment.VITE_IM_USER ?? 'lumeko',
  password: environment.VITE_IM_PASSWORD ?? 'lumeko',
}

export const STAFF = { WEBSITE: '', H5: '', QQ: '', EMAIL: '', ABOUTURL: '' }
/** The copyright and the registration number of the site, shown on the about page. */
export const imprint = ['Lumeko 版权所有', '未经许可，不得转载或使用本应用的内容', environment.VITE_FILING ?? '网站备案号：暂无']
export const templates = { follow: '', praise: '', comment: '', petBirthday: '', petAnniversary: '' }
/**
 * The service for calls. A native app's call engine needs `appId`. Browsers find each other through the server at `address`; for calls
 * between different networks they need `iceServers`, which the build takes as JSON.
 */
export const agora = {
  appId: environment.VITE_AGORA_APP_ID ?? '',
  address: environment.VITE_CALL_URL ?? origin.replace('http', 'ws') + '/calls',
  iceServers: JSON.parse(environment.VITE_ICE_SERVERS ?? '[]') as RTCIceServer[],
}
/** The web service for places and maps. By default, the local backend takes its place. */
export const amapKey = environment.VITE_AMAP_KEY ?? '0'.repeat(32)
export const amapAddress = environment.VITE_AMAP_URL ?? (Number(amapKey) === 0 ? origin + '/api/amap' : 'https://restapi.amap.com')

/** Old servers require an image code before each SMS. `sendMobileCode` sends this one if its caller has none. */
export const defaultImageCode = environment.VITE_IMAGE_CODE ?? '1234'

export const appVersion = { version: '2.8.8', versionCode: 288 }
