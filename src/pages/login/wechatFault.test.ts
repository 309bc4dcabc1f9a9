import { expect, it } from 'vitest'
import { ServiceError } from '@/platform/standIn'
import { wechatFault } from './wechatFault'

it('shows why a login with WeChat has failed, or a general message if the reason is unknown', () => {
  const faults = [new ServiceError({ code: -2, message: 'cancelled' }), new ServiceError({ code: -8001, message: '登录环境异常' })]
  expect([...faults, new Error('没有授权'), new TypeError('x is undefined'), undefined].map(wechatFault)).toEqual([
    '用户取消', '登录环境异常', '没有授权', '登录失败', '登录失败',
  ])
})
