import { expect, test } from 'vitest'
import { kindOf } from './kinds'

test('calls about the same kind of thing share their first word', () => {
  const kinds = ['/circleInfo/detail', '/circleAdmin/update', '/userGroupRel/member', '/userGroup/upName', '/user/upAvatar', '/userReceiveAddr/list'].map(kindOf)
  expect(kinds).toEqual(['circle', 'circle', 'userGroup', 'userGroup', 'user', 'userReceive'])
})
