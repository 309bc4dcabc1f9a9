import { expect, test } from 'vitest'
import { concerns, kindOf } from './kinds'

test('derives the kind of records from the first words of an API path', () => {
  const kinds = ['/circleInfo/detail', '/circleAdmin/update', '/userGroupRel/member', '/userGroup/upName', '/user/upAvatar', '/userReceiveAddr/list'].map(kindOf)
  expect(kinds).toEqual(['circle', 'circle', 'userGroup', 'userGroup', 'user', 'userReceive'])
})

test('the balance of cans reloads after API calls that earn cans', () => {
  const balance = new Set([kindOf('/canUpdateLog/getCannedSummary')])
  const earnings = ['/userSignRecord/sign', '/taskInfo/receive', '/pointsLuckProbability/luckDraw', '/articleInfo/add']
  expect(earnings.filter((path) => !concerns(kindOf(path), balance))).toEqual([])
})
