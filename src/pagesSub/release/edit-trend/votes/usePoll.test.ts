import { expect, it } from 'vitest'
import { operationOf, type Poll } from './usePoll'

const poll = (title: string, ...texts: string[]) => ({ type: '1' as const, title, options: texts.map((content, id) => ({ id: String(id), content, count: 3 })) })

it('reports to the server whether the poll was added, changed or removed', () => {
  const old = poll('吃什么', '鱼', '鸡', '牛')
  const cases: [before: Poll | undefined, now: Poll | undefined, operation: number][] = [
    [undefined, undefined, 0],
    [undefined, old, 1],
    [old, undefined, 3],
    [old, { type: '1', title: '吃什么', options: [{ content: '鱼' }, { content: '鸡' }, { content: '牛' }] }, 0],
    [old, poll('喝什么', '鱼', '鸡', '牛'), 2],
    [old, poll('吃什么', '鱼', '鸭', '牛'), 2],
    [old, poll('吃什么', '鱼', '鸡', '牛', '羊'), 2],
    [old, { ...old, type: '2' }, 2],
  ]
  for (const [before, now, operation] of cases) expect(operationOf(before, now), JSON.stringify(now)).toBe(operation)
})
