import { articles as articleTable } from '../records/articles.ts'
import { picture } from './album.ts'
import { articles } from './articles.ts'
import { between, recently } from './chance.ts'
import { homeOf } from './fillCircles.ts'
import { idOf, userIdOf } from './ids.ts'

export function seedArticles(): void {
  const dated = articles.map((article) => ({ ...article, createDate: recently(170) })).sort((one, other) => one.createDate - other.createDate)
  for (const { author, category, cover, title, topics, body, source, createDate } of dated) {
    const { mediaUrl, width, height } = picture(cover)
    const [writer = '', sourceUrl = ''] = source ?? []
    articleTable.put({
      articleId: idOf('article', title),
      userId: userIdOf(author),
      title,
      summary: body.split('\n').find((line) => /^[^#>!-]/.test(line))?.replaceAll('**', '').slice(0, 60) ?? '',
      coverImage: { mediaUrl, width, height },
      content: htmlOf(body),
      author: writer,
      sourceUrl,
      category,
      topicIds: topics.map((topic) => idOf('topic', topic)),
      ...homeOf(topics, cover, title),
      visitCount: between(60, 2400),
      createDate,
      isCheck: '1',
      isDeleted: false,
    })
  }
}

/** Converts a text to HTML. "#" starts a heading, "-" a list entry, ">" a quotation and "!" a picture. Every other line is a paragraph. */
export function htmlOf(body: string): string {
  const lines = body.trim().split('\n').map((line) => {
    const text = line.replace(/^[#>!-] ?/, '').replace(/\*\*(.*?)\*\*/g, '<strong>$1</strong>')
    switch (line[0]) {
      case '#':
        return `<h3>${text}</h3>`
      case '-':
        return `<li>${text}</li>`
      case '>':
        return `<blockquote>${text}</blockquote>`
      case '!':
        return `<p><img src="${picture(text).mediaUrl}" alt=""></p>`
      default:
        return `<p>${text}</p>`
    }
  })
  return lines.join('').replace(/(<li>.*?<\/li>)+/g, '<ul>$&</ul>')
}
