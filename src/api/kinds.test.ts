import { expect, test } from 'vitest'
import { concerns, kindOf } from './kinds'

test('finds the kind of a call in the first word of its path', () => {
  const kinds = ['/circleInfo/detail', '/circleAdmin/update', '/userGroupRel/member', '/userGroup/upName', '/user/upAvatar', '/userReceiveAddr/list'].map(kindOf)
  expect(kinds).toEqual(['circle', 'circle', 'userGroup', 'userGroup', 'user', 'userReceive'])
})

test('the balance of cans reloads after every call that earns cans', () => {
  const balance = new Set([kindOf('/canUpdateLog/getCannedSummary')])
  const earnings = ['/userSignRecord/sign', '/taskInfo/receive', '/pointsLuckProbability/luckDraw', '/articleInfo/add']
  expect(earnings.filter((path) => !concerns(kindOf(path), balance))).toEqual([])
})
