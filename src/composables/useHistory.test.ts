import 'fake-indexeddb/auto'
import { expect, it } from 'vitest'
import { useHistory } from './useHistory'

it('remembers the last six words, each once', () => {
  const { remember, forget } = useHistory('good_history')
  for (const word of ['一', '二', '三', '四', '五', '六', '七', '三']) remember(word)
  expect(useHistory('good_history').historyList.value).toEqual(['三', '七', '六', '五', '四', '二'])
  expect(useHistory('historyList').historyList.value).toEqual([])
  forget()
  expect(useHistory('good_history').historyList.value).toEqual([])
})
