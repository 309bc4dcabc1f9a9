import { expect, it } from 'vitest'
import { secret } from './winners'

it.each([
  ['猫', '猫'],
  ['阿黄', '阿*'],
  ['豆包妈', '豆*妈'],
  ['三花与茶', '三**茶'],
  ['柯基小短腿', '柯基*短腿'],
  ['遛弯的小老陈', '遛弯**老陈'],
  ['一只大橘猫呀呀呀', '一只***呀呀'],
])('shows the name %s as %s', (name, shown) => expect(secret(name)).toBe(shown))
