import { likes } from '../records/marks.ts'
import type { Notice } from '../records/notices.ts'
import { answerNotice, answers as answerTable, answerType, questions as questionTable, type Question } from '../records/questions.ts'
import { picture } from './album.ts'
import { day, present } from './chance.ts'
import { htmlOf } from './fillArticles.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { people } from './people.ts'
import { questions, type Answered } from './questions.ts'
import { isReadBy, noticeOf, say } from './speak.ts'

/** Creates the questions and answers of the forum. Returns the notices about the answers and their comments. */
export function seedQuestions(): Notice[] {
  return questions.toSorted((one, other) => other.hours - one.hours).flatMap((asked) => {
    const { author, hours, title, content = '', pictures = [], bounty = 0, views, state = '1', answers = [] } = asked
    const createDate = Math.floor(present - hours * 3600)
    const id = idOf('question', title)
    const adopted = answers.find(({ isAdopted }) => isAdopted)
    const question = questionTable.put({
      id,
      userId: userIdOf(author),
      title,
      content,
      media: pictures.map(picture).map(({ mediaUrl, width, height }) => ({ mediaUrl, width, height })),
      bounty,
      type: bounty ? '付积分' : '',
      viewCount: views,
      replyId: adopted ? answerIdOf(adopted, id) : '',
      createDate,
      createRegion: people[author].place[0],
      isCheck: state,
      isDeleted: false,
    })
    // All answers were written within two days after the question.
    const pace = Math.min(present - createDate, 2 * day) / (answers.length + 1)
    return answers.flatMap((answer, place) => seedAnswer(answer, question, Math.floor(createDate + pace * (place + 0.3))))
  })
}

function answerIdOf({ author }: Answered, questionId: string): string {
  return idOf('answer', `${author} ${questionId}`)
}

function seedAnswer(answer: Answered, question: Readonly<Question>, createDate: number): Notice[] {
  const { author, body, talk = [] } = answer
  const id = answerIdOf(answer, question.id)
  const item = { type: answerType, id }
  const region = people[author].place[0]
  const given = answerTable.put({ id, questionId: question.id, userId: userIdOf(author), content: htmlOf(body), createDate, createRegion: region, isCheck: '1', isDeleted: false })

  // The number of likes depends on the length of the answer and on the views of the question.
  const fans = names.filter((name) => name !== author).slice(-Math.min(question.viewCount / 20, body.length / 8))
  for (const name of fans) likes.put({ userId: userIdOf(name), businessType: answerType, businessId: id, createDate })

  const pace = (present - createDate) / (4 * talk.length)
  const notices = talk.map(([name, text], place) => {
    const comment = say(item, name, text, Math.floor(createDate + pace * (place + 1)))
    return noticeOf(item, name, 3, text, comment.createDate, comment.commentId)
  })
  const told = { ...answerNotice(given, question), id: idOf('notice', id), createDate, isRead: isReadBy(createDate) }
  return [told, ...notices.filter(({ userId, toUserId }) => userId !== toUserId)]
}
