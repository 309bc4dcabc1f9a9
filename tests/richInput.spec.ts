import type { CDPSession, Page } from '@playwright/test'
import { delayRequests, expect, middleOf, photo, pickFiles, pickPhoto, shown, test, toast, touchInput } from './app'
import { startLoggedIn } from './session'

test.use({ testApp: 'richInput' })

const textbox = (page: Page) => shown(page).getByRole('textbox').first()
const stored = async (page: Page) => JSON.parse((await page.locator('output').textContent()) ?? '') as { content: string; mention: { userId: string }[] }

/**
 * Returns the number of mentions, emoji and characters before the cursor. The tests wait for this number, because the cursor moves with a
 * short delay after a tap.
 */
const cursor = (page: Page) =>
  textbox(page).evaluate((input) => {
    const { focusNode, focusOffset } = getSelection() ?? {}
    if (!focusNode || !input.contains(focusNode)) return
    const before = document.createRange()
    before.setStart(input, 0)
    before.setEnd(focusNode, focusOffset ?? 0)
    const parts = before.cloneContents()
    return parts.querySelectorAll('img:not(.ProseMirror-separator)').length + (parts.textContent?.length ?? 0)
  })

/** Enters a word as a Chinese input method does: first the letters, then the characters. */
async function compose(keyboard: CDPSession, letters: string, word: string) {
  for (let end = 1; end <= letters.length; end++) {
    await keyboard.send('Input.imeSetComposition', { text: letters.slice(0, end), selectionStart: end, selectionEnd: end })
  }
  await keyboard.send('Input.insertText', { text: word })
}

test('mentions and emoji are edited as single characters', async ({ page }) => {
  await page.goto(`/#/pages/home/home?text=${encodeURIComponent('<u>Amy</u>和<u>Amy</u>\n<e>微笑</e>好')}`)
  await page.getByRole('button', { name: 'load' }).tap()
  await expect.poll(() => stored(page)).toEqual({ content: '<u>Amy</u>和<u>Amy</u>\n<e>微笑</e>好', mention: [{ userId: '7', userName: 'Amy' }, { userId: '8', userName: 'Amy' }] })

  // The cursor is at the end. The delete key is pressed three times: it deletes the last character, the whole emoji and the line break.
  await textbox(page).focus()
  await expect.poll(() => cursor(page)).toBe(5)
  for (let key = 0; key < 3; key++) await page.keyboard.press('Backspace')
  await page.keyboard.type('!')
  await expect.poll(async () => (await stored(page)).content).toBe('<u>Amy</u>和<u>Amy</u>!')

  // On Android phones, the delete key can have the key code 229, like most other keys.
  const keyboard = await page.context().newCDPSession(page)
  for (let key = 0; key < 2; key++) {
    await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', windowsVirtualKeyCode: 229, commands: ['deleteBackward'] })
  }
  await expect.poll(() => stored(page)).toEqual({ content: '<u>Amy</u>和', mention: [{ userId: '7', userName: 'Amy' }] })

  await page.keyboard.press('ArrowLeft')
  for (let tap = 0; tap < 3; tap++) await page.getByRole('button', { name: 'smile' }).tap()
  await expect(page.locator('.input-emoji')).toHaveCount(3)
  expect((await textbox(page).boundingBox())?.height, 'everything fits in one line').toBeLessThan(40)
  await page.keyboard.type('x')
  // A tap sets the cursor beside an emoji. The next letter must not replace the emoji.
  await page.locator('.input-emoji').first().tap({ position: { x: 2, y: 8 } })
  await expect.poll(() => cursor(page)).toBe(1)
  await page.keyboard.type('y')
  const written = '<u>Amy</u>y<e>微笑</e><e>微笑</e><e>微笑</e>x和'
  await expect.poll(async () => (await stored(page)).content).toBe(written)

  // Mentions and emoji survive cutting and pasting.
  for (const key of ['a', 'x']) await page.keyboard.press(`ControlOrMeta+${key}`)
  await page.keyboard.type('早')
  await page.keyboard.press('ControlOrMeta+v')
  await expect.poll(() => stored(page)).toEqual({ content: `早${written}`, mention: [{ userId: '7', userName: 'Amy' }] })
})

test('the length limit also works with a Chinese input method', async ({ page }) => {
  await page.goto('/#/pages/home/home?limit=5')
  await textbox(page).focus()
  const keyboard = await page.context().newCDPSession(page)
  await compose(keyboard, 'nihaoa', '你好啊')
  await expect.poll(async () => (await stored(page)).content).toBe('你好啊')
  await compose(keyboard, 'pengyou', '朋友们')
  await expect.poll(async () => (await stored(page)).content).toBe('你好啊')
  await page.keyboard.type('abc')
  await expect.poll(async () => (await stored(page)).content).toBe('你好啊ab')
  await page.keyboard.press('ControlOrMeta+z')
  await expect.poll(async () => (await stored(page)).content).not.toContain('b')
})

test('typing "@" opens a list of friends to mention', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/form')
  const write = page.getByRole('button', { name: 'write' })
  await write.tap()
  const form = page.getByRole('dialog', { name: '评论' })
  const text = form.getByRole('textbox')
  await expect(text).toBeFocused()
  const name = 'Lumeko小助手'
  await page.keyboard.type(`早@${name}`)
  const people = page.getByRole('dialog', { name: '@好友' })
  const first = people.locator('.person-row').first()
  await expect(first).toHaveText(name)
  await first.tap()
  await expect(text).toBeFocused()
  await page.keyboard.type('好')

  // If no friend is chosen, the "@" stays as text. The next mention is inserted at the cursor.
  await page.keyboard.type('a@')
  await people.getByRole('button', { name: '关闭' }).tap()
  await expect(text).toBeFocused()
  await page.keyboard.press('ArrowLeft')
  await page.getByRole('button', { name: '提到好友' }).tap()
  await first.tap()
  await expect(text).toBeFocused()

  // Closing the form keeps the text. An "@" opens the list only when it is typed, not when the text next to it changes or is restored.
  await page.keyboard.press('Backspace')
  await page.keyboard.press('Backspace')
  await page.mouse.click(180, 100)
  await expect(form).toBeHidden()
  await write.tap()
  await expect(text).toContainText('好@')
  await expect(people).toBeHidden()

  await page.getByRole('button', { name: '发送' }).tap()
  const sent = async () => JSON.parse((await page.locator('output').last().textContent()) || '{}') as object
  await expect.poll(sent).toEqual({ value: `早<u>${name}</u>好@`, mention: [{ userId: expect.any(String) as unknown, userName: name }] })
})

test('an article keeps its formatting, but no scripts', async ({ page, backend }) => {
  const kept =
    '<h2 style="text-align: center;">标题</h2><p>一<strong>二</strong><span style="color: red;">三</span> <a href="https://example.com/">四</a></p><p><br></p>' +
    '<ul><li><p>五</p></li></ul><blockquote><p>六</p></blockquote><table><tbody><tr><td>表</td></tr></tbody></table><p><img src="/static/emoji/0.svg" alt="图"></p><hr><p>七</p>'
  await page.goto(`/#/article?html=${encodeURIComponent(`${kept}<script>document.title = 'run'</script><img src="x" onerror="document.title = 'run'">`)}`)
  const written = async () => {
    await page.getByRole('button', { name: 'read' }).click()
    return page.locator('output').last().textContent()
  }
  await page.getByRole('button', { name: 'load' }).tap()
  await expect.poll(written).toBe(`${kept}<p><img src="x"></p>`)
  expect(await page.title()).not.toBe('run')

  await startLoggedIn(page, backend)
  await page.goto('about:blank')
  await page.goto('/#/article')
  await textbox(page).tap()
  await page.keyboard.type('早')
  await page.getByRole('button', { name: '加粗' }).tap()
  await page.keyboard.type('安')
  await page.getByRole('button', { name: '加粗' }).tap()
  // If text is selected, the new divider must not replace this text.
  await page.keyboard.press('Shift+Home')
  await page.getByRole('button', { name: '分割线' }).tap()
  // The user is still typing a word with an input method. The word is completed before the next divider is inserted.
  const keyboard = await page.context().newCDPSession(page)
  await keyboard.send('Input.imeSetComposition', { text: '猫', selectionStart: 1, selectionEnd: 1 })
  await page.getByRole('button', { name: '分割线' }).tap()
  await keyboard.send('Input.insertText', { text: '狗' })
  await expect.poll(written).toBe('<p>早<strong>安</strong></p><hr><p>猫</p><hr><p>狗</p>')
  await page.getByRole('button', { name: '回退' }).tap()
  await expect.poll(written).not.toContain('狗')

  await pickPhoto(page, page.getByRole('button', { name: '图片' }), page.getByText('从相册选择'))
  await expect(page.locator('.article-text img[src^=http]')).toBeVisible()
  await page.keyboard.type('后')
  await expect.poll(written).toMatch(/<p><img src="http[^"]+" width="\d+" height="\d+"><\/p><p>后<\/p>$/)

  // Dragging the corner of a selected picture changes its size. One undo restores the size.
  const picture = page.locator('.article-text img[src^=http]')
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
  await picture.tap()
  const [finger, [right, y]] = [await touchInput(page), await middleOf(page.getByRole('button', { name: '拖动改变图片大小' }))]
  await finger.down(right, y)
  for (const x of [100, 60, 30]) await finger.move(x, y)
  await finger.up()
  await expect.poll(written).toMatch(/<img src="http[^"]+" width="2\d%">/)
  await page.getByRole('button', { name: '回退' }).tap()
  await expect.poll(written).toMatch(/<img src="http[^"]+" width="\d+" height="\d+"><\/p><p>后/)
})

test('a pasted list stays whole, but a single word is pasted as normal text', async ({ page }) => {
  await page.goto('/#/article')
  await textbox(page).tap()
  const paste = (html: string) =>
    textbox(page).evaluate((input, text) => {
      const clipboardData = new DataTransfer()
      clipboardData.setData('text/html', text)
      input.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
    }, html)
  await paste('<ul><li>每周</li></ul>')
  await paste('<ol start="3"><li>剪指甲</li><li>梳毛</li></ol>')
  await page.getByRole('button', { name: 'read' }).click()
  await expect(page.locator('output').last()).toHaveText('<p>每周</p><ol start="3"><li><p>剪指甲</p></li><li><p>梳毛</p></li></ol>')
})

test('links and pictures can be added to an article, undone and redone', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.goto('/#/article')
  const tool = (name: string) => page.getByRole('button', { name, exact: true })
  const written = async () => {
    await tool('read').click()
    return page.locator('output').last().textContent()
  }
  await textbox(page).tap()
  await page.keyboard.type('看')
  await tool('链接').tap()
  await page.getByPlaceholder('请输入链接地址').fill('example.com/a')
  await tool('确认').tap()
  await page.keyboard.type('吧')
  const linked = '<p>看<a href="https://example.com/a">example.com/a</a>吧</p>'
  await expect.poll(written).toBe(linked)

  await tool('回退').tap()
  await expect.poll(written).not.toBe(linked)
  await tool('重做').tap()
  await expect.poll(written).toBe(linked)

  // The pictures keep the order in which they were picked, even if the first upload ends last.
  await delayRequests(page, '**/bucket/', 800, 1)
  const pick = () => pickFiles(page, ['server/world/banban-camp.webp', photo], tool('图片'), page.getByText('从相册选择'))
  await pick()
  const pictures = /^<p>看.*吧<\/p><p><img src="[^"]+\.webp"[^>]+><\/p><p><img src="[^"]+\.jpg"[^>]+><\/p><p><br><\/p>$/
  await expect.poll(written).toMatch(pictures)

  await tool('清空').tap()
  await tool('确认').tap()
  await expect.poll(written).toBe('<p><br></p>')
  await tool('回退').tap()
  await expect.poll(written).toMatch(pictures)

  // If one upload fails, neither picture is inserted.
  await tool('清空').tap()
  await tool('确认').tap()
  await page.route('**/bucket/', (route) => route.abort(), { times: 1 })
  await pick()
  await expect(toast(page)).toContainText('文件上传失败')
  expect(await written()).toBe('<p><br></p>')
})
