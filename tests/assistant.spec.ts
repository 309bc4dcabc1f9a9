import type { Page } from '@playwright/test'
import { expect, fakeMedia, pickPhoto, shown, test, toast } from './app'
import { startLoggedIn } from './session'

test.use(fakeMedia)

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()
const last = (page: Page) => shown(page).locator('.bubble').last()

async function ask(page: Page, question: string) {
  await shown(page).getByRole('textbox').fill(question)
  await button(page, '发送').tap()
}

test('the assistant remembers the chat, and stops answering when the user leaves', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.getByRole('button', { name: /^AI问答/ }).tap()
  await ask(page, '布丁一天吃多少')
  await expect(last(page)).toContainText(/本地演示.*请直接联系宠物医院。$/)

  await ask(page, '它半夜叫')
  await expect(last(page)).toContainText('这段对话我还记得，可还是答不了“它半夜叫”')

  const cut = page.waitForEvent('requestfailed', (request) => request.url().includes('/aiChat/'))
  await ask(page, '慢')
  await expect(last(page)).toContainText('我只是')
  await expect(last(page)).toHaveAttribute('aria-busy', 'true')
  await page.goBack()
  await cut
  await page.getByRole('button', { name: /^AI问答/ }).tap()
  await ask(page, '还在吗')
  await expect(last(page)).toContainText('所以答不了“还在吗”')
})

test('the chat continues after the assistant has failed', async ({ page, backend }) => {
  const heard: string[] = []
  page.on('console', (message) => heard.push(message.text()))
  await startLoggedIn(page, backend)
  await page.goto('/#/pages/ai/ai')
  for (const [question, said] of [['拒绝', '服务器繁忙，请稍后再试。'], ['断线', /^我只是本地.*…$/], ['报错', /^我只是本地.*…$/], ['在吗', /这段对话我还记得.*宠物医院。$/]] as const) {
    await ask(page, question)
    await expect(last(page)).toHaveText(said)
    await expect(last(page)).toHaveAttribute('aria-busy', 'false')
  }
  expect(heard.join()).not.toContain('0'.repeat(48))
})

test('a photo can be analysed, and closing the sheet cancels the analysis', async ({ page, backend }) => {
  await startLoggedIn(page, backend)
  await page.getByRole('button', { name: 'AI分析', exact: true }).tap()
  const sheet = page.getByRole('dialog')
  const choose = () => pickPhoto(page, button(page, '相册'))
  await choose()
  await expect(sheet).toContainText('AI正在分析中...')
  await page.goBack()
  await expect(sheet).toHaveCount(0)

  await choose()
  await expect(sheet.getByRole('status')).toHaveText(/看不懂这张照片。.*（该功能仅供娱乐）$/)
  await button(page, '知道了').tap()

  // If the answer is long, the sheet must scroll to the end by itself.
  const sentences = `data: {"type":"llm_chunk","content":"${'它很放松。'.repeat(20)}"}\n`.repeat(4)
  await page.route('**/aiImage/**', (route) => route.fulfill({ status: 200, body: sentences }))
  await choose()
  await expect(sheet.getByText('（该功能仅供娱乐）')).toBeVisible()
  const hidden = () => sheet.getByRole('status').evaluate((box) => box.scrollHeight - box.clientHeight - box.scrollTop)
  await expect.poll(hidden).toBeLessThan(2)
  await button(page, '知道了').tap()

  await page.route('**/aiImage/**', (route) => route.fulfill({ status: 500, body: 'data: {"type":"llm_chunk","content":"出错页"}' }))
  await choose()
  await expect(toast(page)).toContainText('AI分析失败，请重试')
  await expect(sheet).toHaveCount(0)
})

test('a recorded sound can be analysed, and is kept after a failure', async ({ page, backend }) => {
  await page.context().grantPermissions(['microphone', 'notifications'])
  await startLoggedIn(page, backend)
  await page.goto('/#/pages/mw/mw')
  await shown(page).getByRole('radio', { name: '狗狗', exact: true }).tap()
  await shown(page).getByRole('tab', { name: '毛言毛语' }).tap()
  await expect(last(page)).toContainText('请上传狗狗的叫声')
  await button(page, '开始录音').tap()
  await expect(shown(page).getByRole('timer')).toContainText('00:01')
  await button(page, '停止录音').tap()
  await button(page, '播放试听').tap()

  await page.route('**/aiVoice/**', (route) => route.fulfill({ status: 200, body: 'data: {"type":"status","content":"complete"}\n' }))
  await button(page, '开始分析').tap()
  await expect(last(page)).toHaveText('抱歉，录音分析失败了，请重试。')
  await page.unroute('**/aiVoice/**')
  await button(page, '开始分析').tap()
  await expect(last(page)).toHaveText(/听不懂这段叫声。.*（该功能仅供娱乐）$/)
  await expect(button(page, '开始录音')).toBeVisible()
  await ask(page, '它饿了吗')
  await expect(last(page)).toContainText('可还是答不了“它饿了吗”')
  await page.route('**/aiVoice/**', (route) => route.fulfill({ status: 200, body: 'data: {"type":"status","content":"complete"}\n' }), { times: 1 })
  await ask(page, '它困了吗')
  await expect(last(page)).toHaveText('抱歉，回复失败了，请重试。')

  // If the user chooses "猫咪和狗狗" (a cat and a dog), only photos can be analysed, so there are no tabs. The chat about the dog's sound is
  // kept meanwhile. A tap on the tab for sounds, "毛言毛语", starts a new chat.
  await shown(page).getByRole('radio', { name: '猫咪和狗狗' }).tap()
  await expect(shown(page).getByRole('tab')).toHaveCount(0)
  await shown(page).getByRole('radio', { name: '狗狗', exact: true }).tap()
  await expect(shown(page).getByRole('log')).toContainText('它饿了吗')
  await shown(page).getByRole('tab', { name: '毛言毛语' }).tap()
  await expect(last(page)).toContainText('请上传狗狗的叫声')
})
