import { expect, it } from 'vitest'
import { nicknameFault } from './nicknameFault'

it.each([
  ['', ''],
  ['ab', '昵称最少需要4个字符'],
  ['橘猫', ''],
  ['abc橘猫_7', ''],
  ['爱晒太阳的橘猫一二三四', '昵称最多20个字符'],
  ['橘 猫', '昵称不能包含特殊字符'],
  ['橘猫🐱', '昵称不能包含特殊字符'],
])('checks the nickname "%s"', (name, fault) => expect(nicknameFault(name)).toBe(fault))
