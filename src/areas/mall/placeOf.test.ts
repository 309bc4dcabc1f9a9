import { expect, test } from 'vitest'
import { placeOf } from './placeOf'

test.each([
  ['四川省', '成都市', '锦江区', '四川省成都市锦江区梧桐里12号'],
  ['重庆市', '县', '城口县', '重庆市城口县梧桐里12号'],
  ['河南省', '省直辖县', '济源市', '河南省济源市梧桐里12号'],
  ['新疆维吾尔自治区', '自治区直辖县级行政区划', '石河子市', '新疆维吾尔自治区石河子市梧桐里12号'],
])('an address in %s, %s, %s reads %s', (province, city, district, text) => {
  expect(placeOf({ province, city, district, address: '梧桐里12号' })).toBe(text)
})
