import { logIn, post, type Person } from '../server/testing'
import type { QuestionInfo, ReplyExcerpt } from '../src/api/questionSquare'
import { database } from '../src/platform/database'
import { type Backend, button, card, expect, openRoute, shown, tapInDialog, test, toast } from './app'
import { startLoggedIn } from './session'

const asker = '13800000001'

const addQuestion = ({ call }: Person, title: string, bounty = 0) => call<string>('/questionInfo/add', { title, content: '', mediaData: [], bounty, type: '' })
const addAnswer = ({ call }: Person, questionId: string, text: string) => call<string>('/questionReply/add', { questionId, content: `<p>${text}</p>` })
const bountyOf = async (backend: Backend, id: string) => (await post<QuestionInfo>(backend, '/questionInfo/detail', { id })).data.bounty

test('a user can answer a question once, and edit or delete the answer', async ({ page, backend }) => {
  const id = await addQuestion(await logIn(backend, asker), '猫把水碗推到地上怎么办？')
  await startLoggedIn(page, backend, '13966660001')
  await page.goto(`/#/pagesSub/forum/question/detail?id=${id}`)
  await expect(shown(page)).toContainText('嗨~能帮他支个招吗?')
  await button(page, '我来答').tap()

  const text = shown(page).getByRole('textbox')
  await text.tap()
  await page.keyboard.type('换个重碗就好   ')
  await button(page, '发布回答').last().tap()
  await expect(toast(page)).toContainText('建议10字以上')
  await page.goBack()
  await tapInDialog(page, '存草稿')
  await button(page, '我来答').tap()
  await tapInDialog(page, '确定')
  await expect(text).toContainText('换个重碗就好')
  await text.tap()
  await page.keyboard.press('ControlOrMeta+End')
  await page.keyboard.type('，底下垫一块毛巾。')
  await button(page, '发布回答').last().dblclick()
  await expect(shown(page).locator('.answer-body')).toContainText('底下垫一块毛巾')

  await button(page, '编辑').tap()
  await expect(text).toContainText('底下垫一块毛巾')
  await text.tap()
  await page.keyboard.press('ControlOrMeta+End')
  await page.keyboard.type('它很快就不玩了。')
  await button(page, '发布回答').tap()
  await expect(shown(page).locator('.answer-body')).toContainText('它很快就不玩了')

  // The question's page, which is still open below the answer's page, must show the edited answer.
  await button(page, /查看全部/).tap()
  await expect(card(page, '它很快就不玩了')).toHaveCount(1)
  const { data: answers } = await post<ReplyExcerpt[]>(backend, '/questionReply/replyList', { id })
  expect(answers).toHaveLength(1)
  await button(page, '我的回答').tap()
  await button(page, '删除').tap()
  await tapInDialog(page, '狠心删除')
  await expect(button(page, '我来答')).toBeVisible()
  await expect(shown(page)).toContainText('共 0 回答')
})

test('raising a bounty is charged once, and the asker can adopt one answer', async ({ page, backend }) => {
  const [owner, helper] = [await logIn(backend, asker), await logIn(backend, '13966660002')]
  const id = await addQuestion(owner, '狗把拖鞋叼走了怎么要回来？', 10)
  const answerId = await addAnswer(helper, id, '拿另一只拖鞋去换')
  await startLoggedIn(page, backend, asker)
  await page.goto(`/#/pagesSub/forum/question/detail?id=${id}`)

  const sheet = page.getByRole('dialog', { name: '选择罐头值' })
  const raise = async (amount: string) => {
    await sheet.getByRole('radio', { name: amount, exact: true }).tap()
    await sheet.getByRole('button', { name: '确定' }).tap()
  }
  await button(page, /提高悬赏/).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await expect(toast(page)).toContainText('请选择积分值')

  // The server raises the bounty, but its response is lost. At the same time, the user earns some cans. So the balance of cans doesn't show
  // whether the bounty was raised.
  await page.route('**/questionInfo/raise', async (route) => {
    await route.fetch()
    await owner.request('/userSignRecord/sign')
    await route.abort()
  }, { times: 1 })
  await raise('20')
  await expect(sheet).toBeHidden()
  await expect(shown(page)).toContainText('狗把拖鞋叼走了')
  expect(await bountyOf(backend, id)).toBe(30)

  // The next request never reaches the server, so the user has to try again.
  await page.route('**/questionInfo/raise', (route) => route.abort(), { times: 1 })
  await button(page, /提高悬赏/).tap()
  await raise('50')
  await expect(sheet.locator('[aria-busy=true]')).toHaveCount(0)
  await expect(sheet).toBeVisible()
  await raise('50')
  await expect(sheet).toBeHidden()
  expect(await bountyOf(backend, id)).toBe(80)

  await card(page, '另一只拖鞋').getByRole('button', { name: '采纳' }).tap()
  await tapInDialog(page, '确定')
  await expect(card(page, '另一只拖鞋')).toContainText('已采纳')
  await expect(button(page, /提高悬赏/)).toBeHidden()
  await expect(button(page, '采纳')).toBeHidden()
  await openRoute(page, 'pagesSub/forum/index')
  await expect(button(page, /狗把拖鞋叼走了/)).not.toContainText(/80|高悬赏/)
  await page.goBack()

  const questions = '**/questionInfo/detail'
  await page.route(questions, (route) => route.abort())
  await page.goto(`/#/pagesSub/forum/solution/detail?id=${answerId}&qid=${id}`)
  await expect(shown(page).locator('.answer-body')).toContainText('拿另一只拖鞋去换')
  await page.unroute(questions)
  await page.goBack()

  // The answer can still be opened after the question is deleted.
  await owner.call('/questionInfo/del', { id })
  await page.goto(`/#/pagesSub/forum/solution/detail?id=${answerId}&qid=${id}`)
  await expect(shown(page).locator('.answer-body')).toContainText('拿另一只拖鞋去换')
  await expect(shown(page)).not.toContainText('狗把拖鞋叼走了')
})

test('an answer can be liked and commented on, but guests can only report comments', async ({ page, backend }) => {
  const [owner, helper] = [await logIn(backend, asker), await logIn(backend, '13966660003')]
  const questionId = await addQuestion(owner, '鹦鹉学会了骂人怎么办？')
  const id = await addAnswer(helper, questionId, '在它面前多说谢谢')
  await startLoggedIn(page, backend, '13966660004')
  await page.goto(`/#/pagesSub/forum/question/detail?id=${questionId}`)
  await card(page, '多说谢谢').getByRole('button', { name: '多说谢谢' }).tap()
  await button(page, '抢首赞').tap()
  await expect(button(page, '赞同 1')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '来发表你的看法吧').tap()
  await page.getByRole('dialog').getByRole('textbox').tap()
  await page.keyboard.type('它现在骂完会说谢谢')
  await tapInDialog(page, '发送')
  await expect(shown(page).locator('.comment-row')).toContainText('骂完会说谢谢')
  const heart = shown(page).locator('.comment-row').getByRole('button', { name: '赞' })
  await heart.tap()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  await expect(card(page, '多说谢谢').getByRole('button', { name: '赞' })).toHaveText('1')
  await card(page, '多说谢谢').getByRole('button', { name: '多说谢谢' }).tap()
  await expect(heart, 'the like is still shown').toHaveAttribute('aria-pressed', 'true')

  // Deletes the stored session, so that the user is a guest. Then opens the answer without the id of its question, as notices do.
  await page.evaluate((name) => indexedDB.deleteDatabase(name), database.name)
  await page.goto('about:blank')
  await page.goto(`/#/pagesSub/forum/solution/detail?id=${id}`)
  await expect(shown(page)).toContainText('鹦鹉学会了骂人怎么办？')
  await shown(page).locator('.comment-main').click({ delay: 800 })
  await expect(page.getByRole('dialog').getByRole('button')).toHaveText(['举报', '取消'])
  await tapInDialog(page, '举报')
  await expect(page).toHaveURL(/complain\/index\?btype=%E8%AF%84%E8%AE%BA/)
})
