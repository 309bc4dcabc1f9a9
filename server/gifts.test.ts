// @vitest-environment node
import { beforeAll, expect, test } from 'vitest'
import type { GiftCount, GiftInfo, GiftSendLog } from '../src/api/gift.ts'
import type { UserSpreadLog } from '../src/api/invite.ts'
import type { UserInfo } from '../src/api/user.ts'
import { testBackend } from './testBackend.ts'
import { logIn, post, type Path, type Person } from './testing.ts'

const backend = testBackend()
let giver: Person
let friend: Person
const refusalOf = async (path: Path, fields: object, { request }: Person) => (await request(path, fields)).retDesc
const ownInfo = async ({ call }: Person) => (await call<{ userInfo: UserInfo }>('/user/getUserInfo')).userInfo

beforeAll(async () => {
  giver = await logIn(backend, '13800000004')
  friend = await logIn(backend, '13911110001')
})

test('a gift costs cans and appears on the gift wall of the receiver', async () => {
  const gifts = await giver.call<GiftInfo[]>('/giftInfo/list')
  const [rose, castle] = ['玫瑰', '城堡'].map((name) => gifts.find((gift) => gift.name === name))
  const send = (fields: object, by = giver) => refusalOf('/giftSendLog/send', { toUserId: friend.userInfo.userId, giftId: rose?.id, payType: 2, ...fields }, by)
  const { canNumber } = await ownInfo(giver)

  for (let sent = 0; sent < 2; sent++) expect(await send({})).toBe('')
  expect(await send({ giftId: castle?.id }), 'a gift that is too expensive').toBe('积分不足')
  expect(await send({ payType: 1 }), 'a gift paid with money').toBe('礼物只能用罐头支付')
  expect(await send({ toUserId: giver.userInfo.userId })).toBe('不能给自己送礼物')
  expect((await ownInfo(giver)).canNumber).toBe(canNumber - 600)

  const wall = await giver.call<GiftCount[]>('/giftSendLog/getByUserIdReceiveCountList', { id: friend.userInfo.userId })
  expect(wall).toMatchObject([{ giftName: '玫瑰', countNum: 2 }])
  const received = await friend.call<GiftSendLog[]>('/giftSendLog/getByUserIdReceiveList', { id: giver.userInfo.userId })
  expect(received, 'the id of another user is ignored').toMatchObject([{ userName: '老周遛狗记' }, { userName: '老周遛狗记' }])
})

test('only pendants from the catalogue can be worn', async () => {
  const wear = (pendentUrl: string) => refusalOf('/user/upAvatarPendent', { pendentUrl }, friend)
  const { typeHeadList } = await friend.call<{ typeHeadList: Record<string, { iconUrl: string }[]> }>('/userAvatarPendent/groupList')
  const iconUrl = Object.values(typeHeadList)[0]?.[0]?.iconUrl ?? ''
  expect(await wear(iconUrl)).toBe('')
  expect(await wear('https://example.com/a.png')).toBe('该挂件已下架')
  expect((await ownInfo(friend)).pendent).toBe(iconUrl)
  expect(await wear('')).toBe('')
  expect((await ownInfo(friend)).pendent).toBe('')
})

test('a user has one inviter, and a user who has invited three others becomes certified', async () => {
  const newcomer = await logIn(backend, '13911110002')
  const bind = (code: string) => refusalOf('/userSpreadLog/bindCode', { code }, newcomer)
  expect(await bind('?')).toBe('邀请码不存在')
  expect(await bind(newcomer.userInfo.spreadCode)).toBe('不能绑定自己的邀请码')
  const { spreadCode } = friend.userInfo
  expect(await bind(spreadCode.toLowerCase())).toBe('')
  expect(await bind(spreadCode), 'the same code sent again').toBe('')
  expect(await bind(giver.userInfo.spreadCode)).toBe('你已绑定过邀请人')

  const register = async (spreadCode: string) => {
    await post(backend, '/sms/sendSms', { mobile: '13911110003', type: 'login' })
    return (await post(backend, '/login/register', { mobile: '13911110003', verCode: backend.smsCode, spreadCode })).retDesc
  }
  expect(await register('?')).toBe('邀请码不存在')
  expect(await register(friend.userInfo.spreadCode)).toBe('')
  expect(await friend.call<UserSpreadLog[]>('/userSpreadLog/selfList', { level: 1, status: 3 })).toMatchObject([{ mobile: '139****0003' }, { mobile: '139****0002' }])

  expect((await ownInfo(friend)).approve).toBe(0)
  await refusalOf('/userSpreadLog/bindCode', { code: friend.userInfo.spreadCode }, await logIn(backend, '13911110004'))
  expect((await ownInfo(friend)).approve).toBe(1)
})
