import { expect, test } from 'vitest'
import { concerns, kindOf } from './kinds'

test('calls about the same kind of thing share their first word', () => {
  const kinds = ['/circleInfo/detail', '/circleAdmin/update', '/userGroupRel/member', '/userGroup/upName', '/user/upAvatar', '/userReceiveAddr/list'].map(kindOf)
  expect(kinds).toEqual(['circle', 'circle', 'userGroup', 'userGroup', 'user', 'userReceive'])
})

test('whoever shows the balance of cans hears of all that earns some', () => {
  const balance = new Set([kindOf('/canUpdateLog/getCannedSummary')])
  const earnings = ['/userSignRecord/sign', '/taskInfo/receive', '/pointsLuckProbability/luckDraw', '/articleInfo/add']
  expect(earnings.filter((path) => !concerns(kindOf(path), balance))).toEqual([])
})
