import { defaultImageCode } from '@/config'
import { locked } from '@/utils/locked'
import { withFollow } from './attention'
import { change, get, post, rows } from './mainAjax'
import type { PetInfo } from './pet'
import { pick, type Flag, type Paging } from './records'
import { blankShop, type ShopInfo } from './shop'

/** The logged-in user. */
export interface UserInfo {
  userId: string
  /** A short number for each user. The app shows it as "宠主ID". */
  userNum: number
  userName: string
  avatarUrl: string
  /** The URL of the pendant (the frame around the avatar). Empty if the user has none. */
  pendent: string
  /** Set if the user is verified. */
  approve: Flag
  /** 1 male, 2 female, 0 not given. */
  sex: number
  /** A short text that the user has written about themselves. */
  profiles: string
  /** Empty if the account has no phone number. */
  mobile: string
  /** The points that determine the user's level. */
  charm: number
  /** Cans, in grams. */
  canNumber: number
  attentionCount: number
  fansCount: number
  dynamicCount: number
  praiseCount: number
  starCount: number
  /** The user's own invite code. */
  spreadCode: string
  /** Whether the user has ever ordered anything. The server sends 0 or 1, and the app sets true after the first order. */
  hasOrder: number | boolean
  province: string
  city: string
  country: string
  language: string
  aliPayId: string
  weixinPayId: string
}

type ShownFields =
  | 'userId' | 'userName' | 'userNum' | 'avatarUrl' | 'pendent' | 'approve' | 'sex' | 'profiles' | 'mobile'
  | 'province' | 'city' | 'charm' | 'canNumber' | 'attentionCount' | 'fansCount' | 'dynamicCount' | 'praiseCount'

/** The profile of a user, as other users see it. */
export interface UserProfile extends Pick<UserInfo, ShownFields> {
  /** The background picture of the user's page. */
  bgImg: string
  petList: PetInfo[]
}

const editableFields = [
  'userName', 'sex', 'avatarUrl', 'profiles', 'mobile', 'province', 'city', 'country', 'language',
  'aliPayId', 'weixinPayId',
] as const

const emptyConsumer = {
  nickName: '',
  gender: '',
  avatarUrl: '',
  mobile: '',
  province: '',
  city: '',
  country: '',
  language: '',
  aliPayId: '',
  weixinPayId: '',
}
type ConsumerInfo = Partial<typeof emptyConsumer>

interface OwnRecord {
  userInfo: UserInfo
  tagList: unknown[]
  shopInfo?: ShopInfo
}

export interface UserRow {
  userId: string
  userName: string
  avatarUrl: string
}

export interface SuggestedUser extends UserRow {
  pendent: string
  approve: Flag
  sex: number
  fansCount: number
  desc: string
  isAttention: Flag
  /** The id that `unfollow` needs. Empty if the viewer doesn't follow the user. Some servers send it as `toFollowId`. */
  attentionId?: string
  toFollowId?: string
}

export interface NearbyUser extends UserRow {
  sex: number
  profiles: string
  /** In metres. */
  distance: number
  petList: PetInfo[]
}

export interface LoginReply {
  token: string
  userInfo: UserInfo
  hasOrder: number
  shopInfo?: ShopInfo
}

/**
 * The response to calls that send or check an SMS code or reset the password. If `status` is false, the call has failed, and `message`
 * contains the reason.
 */
export interface CodeReply {
  status: boolean
  message: string
  /** The number of seconds until the user can request another SMS code. */
  time?: number
}

export interface SignState {
  /** True if the user has already done today's check-in. */
  sign: boolean
  /** The reward for today's check-in, in grams of cans. */
  canVal: number
}

export interface DeviceReport {
  /** The id of this phone at the push service. */
  pushId: string
  brand: string
  platform: string
  model: string
  system: string
  event: 'start' | 'login'
  deviceId: string
}

export interface AuthRequest {
  /** 1 person, 2 organisation. */
  authType: number
  name: string
  link: string
  address: string
  truename: string
  mobile: string
  email: string
  authDesc: string
}

export interface AuthStatus {
  /** 3 means that the user's request for a verified account is under review. */
  isAuth: number
  reason: string
}

export interface DestroyStatus {
  /** The state of the user's request to delete the account: 1 submitted, 2 rejected, 3 done. */
  status: number
  rejectReason?: string
}

interface MobileCode {
  mobile: string
  verCode: string
}

interface CodeRequest {
  mobile: string
  /** The purpose of the SMS code: "login", "bindMob" or "resetPwd". */
  type?: string
  imgCode?: string
  imgToken?: string
}

interface OldCodeRequest {
  mobile: string
  type?: string
  imageCode?: string
  imageToken?: string
}

interface MiniProgramGrant {
  jsCode: string
  encryptedData: string
  iv: string
}

interface Place {
  longitude: number
  latitude: number
}

// Login

export const loginOrRegister = locked((code: MobileCode) => post<LoginReply>('/login/loginOrRegister', code))
export const passLoginOrRegister = locked((form: { mobile: string; password: string }) =>
  post<LoginReply>('/login/passLoginOrRegister', form),
)
export const quickLogin = locked((grant: { openid: string; accessToken: string }) => post<LoginReply>('/login/phoneFast', grant))
export const wxAppLogin = locked((code: string) => post<LoginReply>('/login/wxAppLogin', { code }))
export const code2Session = locked((grant: MiniProgramGrant) => post<LoginReply>('/login/code2SessionV2', grant))
export const emailLoginOrRegister = (code: { mail: string; verCode: string }) => post<LoginReply>('/login/mailLoginOrRegister', code)
export const login = locked((code: MobileCode) => post<LoginReply>('/login/', code))
export const register = locked(({ invite, ...code }: MobileCode & { invite?: string }) =>
  post<LoginReply>('/login/register', { ...code, spreadCode: invite }),
)
export const logout = () => post('/login/quit')

// Codes by SMS or email, and captchas

export const mustCaptcha = ({ mobile, type = 'login' }: CodeRequest) => post<boolean>('/sms/isVrCode', { mobile, type })
export const getImageCode = () => post<{ imageBase64: string; token: string }>('/login/getImageCode')
export const sendSms = ({ type = 'login', ...request }: CodeRequest) => post<CodeReply>('/sms/sendSms', { type, ...request })
export const sendSmsNew = (request: CodeRequest) => post<CodeReply>('/sms/sendSmsNew', request)
export const checkCode = (code: { mobile: string; smsCode: string }) => post<CodeReply>('/sms/checkCode', code)
export const sendMobileCode = ({ type = 'login', imageCode = defaultImageCode, ...request }: OldCodeRequest) =>
  post('/login/sendMobileCode', { type, imageCode, ...request })
export const emailMustCaptcha = (request: { mail: string; type: string }) => post<boolean>('/mail/isVrCode', request)
export const getEmailImgCode = () => post('/mail/getImageCode')
export const sendEmailSecret = ({ type = 'login', ...request }: { mail: string; type?: string; imgCode?: string; imgToken?: string }) =>
  post('/mail/send', { type, ...request })
export const decodeEmailSecret = ({ verCode, ...code }: { mail: string; type: string; verCode: string }) =>
  post('/mail/verifyCodeToken', { ...code, verifyCode: verCode })

// The user's own account

export const getUserInfo = () => get<OwnRecord>('/user/getUserInfo', {}, { tagList: [], shopInfo: blankShop })
export const refreshUserInfo = () => post('/user/refreshUserInfo')
export const saveUserInfo = locked((user: Partial<UserInfo>) => change('/user/saveUserInfo', pick(user, ...editableFields)))
export const updateInfo = locked((info: ConsumerInfo) => change('/user/updateConsumerInfo', { ...emptyConsumer, ...info }))
export const updateConsumerInfo = (info: ConsumerInfo) => post('/user/updateConsumerInfo', info)
export const setMyAvatar = (avatarUrl: string) => change('/user/upAvatar', { avatarUrl })
export const setMyNickname = (name: string) => change('/user/upUserName', { name })
export const setMyBgImg = (bgImg: string) => change('/userExt/upBgImg', { bgImg })
export const resetPassword = (form: { mobile: string; password: string; passwordValidate: string }) =>
  post<CodeReply>('/login/resetPassword', form)
export const bindMobile = locked((code: MobileCode) => post('/user/bindMobile', code))
export const bindEmail = (proof: { mail: string; verToken: string }) => post('/user/bindMail', proof)
export const decryptMobile = (grant: MiniProgramGrant) => post<string>('/user/wxDecryptMobileBind', grant, String)
export const getTempToken = () => post<string>('/user/myTempToken', {}, String)
export const isSign = async (): Promise<Partial<SignState>> => (await get<SignState | undefined>('/userSignRecord/isSign')) ?? {}
export const sign = locked(() => change('/userSignRecord/sign'))
export const addAuth = locked((form: AuthRequest) => change('/authInfo/add', form))
export const authStatus = () => post<AuthStatus>('/authInfo/isAuth')
export const reportDevice = (report: DeviceReport) => post('/user/reportDevice', { ...report, channel: 'APP' })
export const setActive = (place?: Place) => post('/user/setActive', place)
export const applyDestroy = () => change('/userLogoutLog/apply')
export const getDestroyStatus = () => post<DestroyStatus | undefined>('/userLogoutLog/getStatus')

// Other users

const blankProfile = { attentionCount: 0, fansCount: 0, dynamicCount: 0, praiseCount: 0, petList: [] }

/** Returns a user's profile for a logged-in viewer. For guests, use `getUserVisitor`. */
export const getPortalUserInfo = (userId: string) => get<UserProfile>('/user/getPortalUserInfo', { userId }, blankProfile)
export const getUserVisitor = (userId: string) => get<UserProfile>('/user/getUserVisitor', { userId }, blankProfile)
export const searchUsers = ({ keyword = '', pageNo = 1, pageSize = 10 }: Paging & { keyword?: string }) =>
  rows<UserRow>('/user/searchUser', { keyword, pageNo, pageSize })
export const suggestedUserList = async (pageNo = 1): Promise<SuggestedUser[]> => (await rows<SuggestedUser>('/attentionInfo/suggestedUserList', { pageNo }, { fansCount: 0 })).map(withFollow)
export const nearbyUsers = Object.assign(
  ({ longitude, latitude, pageNo = 1, pageSize = 10 }: Paging & Place) =>
    rows<NearbyUser>('/user/nearUserListV2', { longitude, latitude, pageNo, pageSize }, { petList: [] }),
  /** Returns made-up users, so that a page can be tried without a server. */
  { mock: async () => (await import('./sampleUsers')).sampleUsers() },
)
