/** The settings of the app. Environment variables of the build can change some settings, see `env.d.ts`. The local backend reads this file, too. */

/** The environment variables of the build. In the local backend, these variables and `location` don't exist, so the default values apply. */
const environment = (import.meta.env ?? {}) as Partial<ImportMetaEnv>
const { protocol, hostname, port, origin } = globalThis.location ?? new URL('http://127.0.0.1:8080')

export const BASE_URL = environment.VITE_BASE_URL ?? origin + '/api/main'
export const MALL_BASE_URL = environment.VITE_MALL_BASE_URL ?? origin + '/api/mall'
export const IM_BASE_URL = environment.VITE_IM_BASE_URL ?? origin + '/api/im'

/** The assistant is a separate service with its own key. Send the key only to this service, never log or show it, and never put it into a URL. */
export const AI_BASE_URL = environment.VITE_AI_BASE_URL ?? origin + '/api/ai'
export const AI_API_KEY = environment.VITE_AI_API_KEY ?? '0'.repeat(48)

/** The salt of the request signatures. It must be the same in the app and on the servers. */
export const sign = environment.VITE_SIGN ?? 'paws share'

export const SCHEME = environment.VITE_SCHEME ?? ''
export const H5_BASE = environment.VITE_H5_BASE ?? origin + '/#'
export const ORIGIN_ID = ''
/** The address of the feedback site, and the id of the app on that site. Without `VITE_FEEDBACK_URL`, the app shows no link to the site. */
export const feedbackAddress = environment.VITE_FEEDBACK_URL ?? ''
export const PRODUCT_ID = environment.VITE_PRODUCT_ID ?? ''

/**
 * The public storage for uploaded files. By default, this is the app's own server. It can also be a bucket of the cloud provider below
 * (`VITE_BUCKET`) or another service (`VITE_BUCKET_URL`).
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
  /** Goods from the carts of earlier users of this phone. When a user logs in again, that user's goods return to the cart. */
  waitingCart: 'waitingCart',
  askedForNotifications: 'askedForNotifications',
  /** The storage key of a draft begins with one of these texts and contains the author's id. */
  postDraft: 'cat_trends_draft_',
  articleDraft: 'draft_article_',
  questionDraft: 'draft_question_',
  goodsDraft: 'draft_goods_',
  /** Before the author's id, the key contains the question's id. */
  answerDraft: 'draft_answer_',
  /** Before the author's id, the key contains the kind of diary record. */
  diaryDraft: 'draft_diary_',
  /** Before the author's id, the key contains the theme's id. */
  themeDraft: 'draft_theme_',
  /** The storage key of a payment without a response: this text, followed by the payer's id and the name of the balance, such as "cans". */
  doubt: 'doubt_',
} as const

/** The user id of the customer service. */
export const serviceId = '000000000'

export const unauthPath = '/pages/login/login-yzm'
export const homePath = '/pages/home/home'

export const IMConfig = {
  /** The connection is encrypted if the page uses HTTPS, because browsers refuse an unencrypted connection from such a page. */
  protocol: protocol === 'https:' ? 'wss://' : 'ws://',
  IP: environment.VITE_IM_IP ?? hostname,
  port: environment.VITE_IM_PORT ?? port,
  method: 'GET',
  httpBase: environment.VITE_IM_HTTP_BASE ?? origin,
}

/** The app's user name and password for the chat server, which are the same for all users. */
export const imAccess = {
  userName: environment.VITE_IM_USER ?? 'lumeko',
  password: environment.VITE_IM_PASSWORD ?? 'lumeko',
}

export const STAFF = { WEBSITE: '', H5: '', QQ: '', EMAIL: '', ABOUTURL: '' }
/** The copyright and the registration number of the site, shown on the about page. */
export const imprint = ['Lumeko 版权所有', '未经许可，不得转载或使用本应用的内容', environment.VITE_FILING ?? '网站备案号：暂无']
export const templates = { follow: '', praise: '', comment: '', petBirthday: '', petAnniversary: '' }
/** The settings for voice and video calls. */
export const agora = {
  /** Only for the call engine of a native app. */
  appId: environment.VITE_AGORA_APP_ID ?? '',
  /** The server through which browsers set up a call. */
  address: environment.VITE_CALL_URL ?? origin.replace('http', 'ws') + '/calls',
  /** Browsers need these servers for calls between different networks. */
  iceServers: JSON.parse(environment.VITE_ICE_SERVERS ?? '[]') as RTCIceServer[],
}
/** The web service for addresses and map pictures. Without `VITE_AMAP_KEY` and `VITE_AMAP_URL`, the app uses its own server. */
export const amapKey = environment.VITE_AMAP_KEY ?? '0'.repeat(32)
export const amapAddress = environment.VITE_AMAP_URL ?? (Number(amapKey) === 0 ? origin + '/api/amap' : 'https://restapi.amap.com')

/** The solution of the image captcha that old servers require before each SMS. `sendMobileCode` sends it by default. */
export const defaultImageCode = environment.VITE_IMAGE_CODE ?? '1234'

export const appVersion = { version: '2.8.8', versionCode: 288 }
