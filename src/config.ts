/**
 * The settings of the app. Settings that differ between deployments come from environment variables of the build, see `env.d.ts`. Without
 * them, the app uses the server from which it was loaded. The local backend reads this file too.
 */

/**
 * The environment variables of the build. The local backend imports this file without a build. Neither these variables nor `location` exist
 * there, so the default values apply.
 */
const environment = (import.meta.env ?? {}) as Partial<ImportMetaEnv>
const { protocol, hostname, port, origin } = globalThis.location ?? new URL('http://127.0.0.1:8080')

export const BASE_URL = environment.VITE_BASE_URL ?? origin + '/api/main'
export const MALL_BASE_URL = environment.VITE_MALL_BASE_URL ?? origin + '/api/mall'
export const IM_BASE_URL = environment.VITE_IM_BASE_URL ?? origin + '/api/im'

/** The assistant is a separate service. Send the key only to this service. Never log the key, show it or put it into a URL. */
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
 * The storage for uploaded files. Everybody can read these files. With `VITE_BUCKET`, it is a bucket of the cloud provider below. With
 * `VITE_BUCKET_URL`, it can be any service that accepts the same upload forms.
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
  /** Goods that earlier users of this phone have put into the cart. They return to the cart when their user logs in again. */
  waitingCart: 'waitingCart',
  askedForNotifications: 'askedForNotifications',
  /** The storage key of a draft consists of one of these texts and the author's id. */
  postDraft: 'cat_trends_draft_',
  articleDraft: 'draft_article_',
  questionDraft: 'draft_question_',
  goodsDraft: 'draft_goods_',
  /** For this draft, the key also contains the id of the question, before the author's id. */
  answerDraft: 'draft_answer_',
  /** For this draft, the key also contains the kind of diary record, before the author's id. */
  diaryDraft: 'draft_diary_',
  /** For this draft, the key also contains the id of the theme, before the author's id. */
  themeDraft: 'draft_theme_',
  /** The storage key of a payment without a response consists of this text, the payer's id and the name of the balance, such as "cans". */
  doubt: 'doubt_',
} as const

/** The user id of the customer service. */
export const serviceId = '000000000'

export const unauthPath = '/pages/login/login-yzm'
export const homePath = '/pages/home/home'

export const IMConfig = {
  /** The connection is encrypted if the page uses HTTPS. Browsers refuse an unencrypted connection from such a page. */
  protocol: protocol === 'https:' ? 'wss://' : 'ws://',
  IP: environment.VITE_IM_IP ?? hostname,
  port: environment.VITE_IM_PORT ?? port,
  method: 'GET',
  httpBase: environment.VITE_IM_HTTP_BASE ?? origin,
}

/** The user name and password with which the app itself connects to the chat server. They are the same for all users. */
export const imAccess = {
  userName: environment.VITE_IM_USER ?? 'lumeko',
  password: environment.VITE_IM_PASSWORD ?? 'lumeko',
}

export const STAFF = { WEBSITE: '', H5: '', QQ: '', EMAIL: '', ABOUTURL: '' }
/** The copyright and the registration number of the site, shown on the about page. */
export const imprint = ['Lumeko 版权所有', '未经许可，不得转载或使用本应用的内容', environment.VITE_FILING ?? '网站备案号：暂无']
export const templates = { follow: '', praise: '', comment: '', petBirthday: '', petAnniversary: '' }
/**
 * The settings for voice and video calls. The call engine of a native app needs `appId`. Browsers use the server at `address` to set up a
 * call. For calls between different networks, browsers also need `iceServers`. The build gets this list as JSON text.
 */
export const agora = {
  appId: environment.VITE_AGORA_APP_ID ?? '',
  address: environment.VITE_CALL_URL ?? origin.replace('http', 'ws') + '/calls',
  iceServers: JSON.parse(environment.VITE_ICE_SERVERS ?? '[]') as RTCIceServer[],
}
/** The web service for addresses and map pictures. Without a key, the app uses its own server instead. */
export const amapKey = environment.VITE_AMAP_KEY ?? '0'.repeat(32)
export const amapAddress = environment.VITE_AMAP_URL ?? (Number(amapKey) === 0 ? origin + '/api/amap' : 'https://restapi.amap.com')

/** Old servers require the solution of an image captcha before each SMS. By default, `sendMobileCode` sends this solution. */
export const defaultImageCode = environment.VITE_IMAGE_CODE ?? '1234'

export const appVersion = { version: '2.8.8', versionCode: 288 }
