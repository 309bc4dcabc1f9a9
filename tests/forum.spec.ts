import type { Page } from '@playwright/test'
import { logIn } from '../server/testing'
import type { QuestionInfo } from '../src/api/questionSquare'
import { type Backend, button, expect, expectRoute, expectUploads, loseResponse, openRoute, pickPhoto, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const field = (page: Page, name: RegExp) => shown(page).getByRole('textbox', { name })

const addPicture = (page: Page, name: string) => pickPhoto(page, button(page, name), page.getByText('从相册选择'))

/** Returns the questions with this title, and the user's balance of cans. */
async function questionsAndCans(backend: Backend, mobile: string, title: string) {
  const { call, userInfo } = await logIn(backend, mobile)
  const all = await call<QuestionInfo[]>('/questionInfo/squareList', { column: '最新', pageSize: 100 })
  return { questions: all.filter((question) => question.title === title), cans: userInfo.canNumber }
}

test('the home banner leads to the forum, where guests must log in to ask', async ({ page }) => {
  await page.goto('/')
  // The banners change automatically, so a real tap could hit the wrong banner.
  await shown(page).locator('.banner-picture', { has: page.locator('[src*="banner-forum"]') }).dispatchEvent('click')
  await expectRoute(page, 'pagesSub/forum/index')
  const cards = shown(page).locator('.question-part')
  await expect(cards.first()).toBeVisible()
  // The floating button "提问" disappears when the user scrolls down, and comes back when the user scrolls up.
  const scroll = (top: number) => shown(page).locator('.swipe-panes .scroll-area').evaluate((list, top) => list.scrollTo({ top }), top)
  await scroll(500)
  await expect(button(page, '提问').last()).not.toBeInViewport()
  await scroll(300)
  await expect(button(page, '提问').last()).toBeInViewport()
  await shown(page).getByRole('tab', { name: '高悬赏' }).tap()
  await expect(cards.filter({ hasText: '200' }).first()).toBeInViewport()
  await button(page, '提问').last().tap()
  await expectRoute(page, 'pages/login/login-yzm')
})

test('a question with a bounty is published once, even if the response is lost', async ({ page, backend }) => {
  const mobile = '13800000001'
  const { cans } = await questionsAndCans(backend, mobile, '')
  await startLoggedIn(page, backend, mobile)
  await page.goto('/#/pagesSub/forum/question/publish')
  await field(page, /请输入问题/).fill('猫 躲 在 沙 发')
  await expect(field(page, /请输入问题/)).toHaveValue('猫躲在沙发')
  await expect(shown(page).locator('mark').first()).toHaveText('猫躲在沙发')

  await field(page, /请输入问题/).fill('猫躲在沙发底下不出来')
  await addPicture(page, '添加图片')
  await expect(field(page, /问题补充说明/)).toBeFocused()
  await expectUploads(page)

  await button(page, '悬赏').tap()
  await shown(page).getByRole('radio', { name: '50', exact: true }).tap()

  // The user closes the page by mistake, saves a draft, and then continues with the draft.
  await page.goBack()
  await tapInDialog(page, '存草稿')
  await expectRoute(page, 'pages/home/home')
  await openRoute(page, 'pagesSub/forum/question/publish')
  await tapInDialog(page, '确定')
  await expect(field(page, /请输入问题/)).toHaveValue('猫躲在沙发底下不出来')
  await expectUploads(page)
  await expect(button(page, '悬赏50积分')).toBeVisible()

  await loseResponse(page, '/questionInfo/add')
  await button(page, '发布问题').tap()
  await page.getByRole('button', { name: '继续提交' }).tap()
  await expectRoute(page, 'pagesSub/forum/question/detail')
  const after = await questionsAndCans(backend, mobile, '猫躲在沙发底下不出来?')
  expect(after).toMatchObject({ cans: cans - 50, questions: [{ bounty: 50 }] })
  expect(JSON.parse((after.questions[0] as unknown as { mediaData: string }).mediaData)).toMatchObject([{ width: expect.any(Number) as unknown }])
})

test('a user without cans can ask a question, but not offer a bounty', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13955550001')
  await page.goto('/#/pagesSub/forum/question/publish')
  await button(page, '悬赏').tap()
  const amount = (name: string) => shown(page).getByRole('radio', { name, exact: true })
  await amount('10').tap()
  await expect(toast(page)).toContainText('积分不足')
  await expect(amount('0')).toBeChecked()
  // The user earns cans on another phone.
  await call('/userSignRecord/sign')
  await amount('10').tap()
  await expect(amount('10')).toBeChecked()
  await amount('0').tap()

  await expect(button(page, '发布问题')).toBeDisabled()
  await field(page, /请输入问题/).fill('仓鼠可以吃瓜子吗？')
  await expect(field(page, /问题补充说明/)).toBeFocused()
  await field(page, /问题补充说明/).fill('刚到家三天')
  await button(page, '发布问题').tap()
  await page.getByRole('button', { name: '修改问题' }).tap()
  await field(page, /问题补充说明/).fill('')
  await button(page, '发布问题').tap()
  await expectRoute(page, 'pagesSub/forum/question/detail')
  await expect(shown(page)).toContainText('仓鼠可以吃瓜子吗？')
})

test('an edited question is updated on its page', async ({ page, backend }) => {
  const { call } = await startLoggedIn(page, backend, '13955550002')
  const media = [1, 2, 3].map((number) => ({ mediaUrl: `${backend.address}/world/buding-avatar.webp?${number}`, width: 400, height: 400 }))
  const id = await call<string>('/questionInfo/add', { title: '龟冬眠要喂吗？', bounty: 0, mediaData: media })
  await page.goto(`/#/pagesSub/forum/question/detail?id=${id}`)
  await expect(shown(page)).toContainText('龟冬眠要喂吗？')
  await button(page, '更多').tap()
  await page.getByRole('button', { name: '编辑' }).tap()

  await expectUploads(page, 3)
  await shown(page).getByRole('button', { name: '删除' }).first().tap()
  await addPicture(page, '图片')
  await expectUploads(page, 3)
  await field(page, /请输入问题/).fill('乌龟冬眠的时候要不要喂')
  await button(page, '发布问题').tap()
  await page.getByRole('button', { name: '继续提交' }).tap()
  await expectRoute(page, 'pagesSub/forum/question/detail')
  await expect(shown(page)).toContainText('乌龟冬眠的时候要不要喂?')
})
