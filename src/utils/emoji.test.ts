import { describe, expect, it } from 'vitest'
import { decodeText, emoji2tag, emojiName, mention2tag, splitContent, splitUser, tag2content } from './emoji'
import { plainText } from './plainText'

const ann = { userId: '7', userName: 'Ann' }
const txt = (content: string) => ({ tag: 'txt', content })
const user = (userName: string, userId: string) => ({ tag: 'user', content: userName, userId, userName })
const emoji = (name: string, picture: number) => ({ tag: 'emoji', content: '', name, src: `/static/emoji/${picture}.svg` })

describe('splits a stored text', () => {
  it.each([
    ['', [ann], []],
    ['普通 <b>文字</b> @Ann', [ann], [txt('普通 <b>文字</b> @Ann')]],
    ['<u>Ann</u><e>微笑</e>好', [ann], [user('Ann', '7'), emoji('微笑', 18), txt('好')]],
    ['<u>Bob</u><e>没有</e><e>强</e>', [ann], [txt('<u>Bob</u><e>没有</e>'), emoji('强', 61)]],
    ['<u>Ann</u>', [], [txt('<u>Ann</u>')]],
    ['<e>x<e>强</e>', [], [txt('<e>x'), emoji('强', 61)]],
    ['<u>axb</u><u>a.b</u><u>x(1|</u>', [{ userId: '1', userName: 'a.b' }, { userId: '2', userName: 'x(1|' }], [txt('<u>axb</u>'), user('a.b', '1'), user('x(1|', '2')]],
    ['<u>A<e>强</e></u>', [{ userId: '1', userName: 'A<e>强</e>' }], [user('A<e>强</e>', '1')]],
  ])('%s', (text, mention, tags) => {
    expect(splitContent(text, mention)).toEqual(tags)
    expect(tag2content(splitContent(text, mention))).toBe(text)
  })

  it('distinguishes users with the same name by their order', () => {
    const idsIn = (text: string) => splitUser(text, [ann, { userId: '2', userName: 'Bob' }, { ...ann, userId: '8' }]).map((tag) => 'userId' in tag && tag.userId)
    expect(idsIn('<u>Ann</u><u>Bob</u><u>Ann</u>')).toEqual(['7', '2', '8'])
    expect(idsIn('<u>Ann</u><u>Ann</u><u>Ann</u>')).toEqual(['7', '8', '7'])
  })
})

it('finds mentions and emoji in a typed text', () => {
  expect(mention2tag('@Ann hi', [ann])).toEqual([user('Ann', '7'), txt('hi')])
  expect(mention2tag('hi @Ann', [ann])).toEqual([txt('hi '), user('Ann', '7')])
  expect(mention2tag('@Ann,@Ann Lee', [{ userId: '9', userName: 'Ann L' }, ann])).toEqual([txt('@Ann,'), user('Ann', '7'), txt('Lee')])
  expect(emoji2tag('[微笑][没有]')).toEqual([emoji('微笑', 18), txt('[没有]')])
  expect(decodeText('好[强]')).toEqual([{ name: 'text', text: '好' }, { name: 'img', src: '/static/emoji/61.svg' }])
})

it('converts a stored text to plain text', () => {
  expect(plainText('<u>Ann</u>看<e>强</e>')).toBe('@Ann 看[强]')
  expect(plainText('hi <u>Amy</u> <e>微笑</e>!', () => '')).toBe('hi @Amy  !')
  expect(plainText('<u>A<b</u>')).toBe('@A<b ')
  expect(emojiName).toHaveLength(116)
})

it('reads a text with many unclosed tags quickly', { timeout: 3000 }, () => {
  const text = '<u><e>'.repeat(50_000)
  expect(plainText(text)).toBe(text)
})
