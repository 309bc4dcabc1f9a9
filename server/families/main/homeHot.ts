import type { SearchResult } from '../../../src/api/search.ts'
import { latest, page, type Family } from '../../family.ts'
import { articleRowOf, articles, type Article } from '../../records/articles.ts'
import { circles } from '../../records/circles.ts'
import { pets } from '../../records/pets.ts'
import { cardOf, posts, type Post } from '../../records/posts.ts'
import { topics } from '../../records/topics.ts'
import { authorOf, users } from '../../records/users.ts'
import { isVisible } from '../../records/visibility.ts'

export default {
  /** Finds posts, articles, users and more by a keyword. `type` can limit the search to one kind of result. */
  searchV3({ input, visitorId }): SearchResult {
    const keyword = input.text('content').trim().toLowerCase()
    const holds = (...texts: string[]): boolean => texts.some((text) => text.toLowerCase().includes(keyword))
    const found = <Row extends object>(type: string, rows: readonly Row[], isFound: (row: Row) => boolean): Row[] => {
      const isAsked = keyword && ['', '1', type].includes(input.text('type'))
      return isAsked ? page(latest(rows, isFound), input) : []
    }

    // The names of users and topics are searched once, not again for each post.
    const people = new Set(users.all().filter((user) => holds(user.userName)).map((user) => user.userId))
    const tags = new Set(topics.all().filter((topic) => holds(topic.topicName)).map((topic) => topic.topicId))
    const isNamed = ({ userId, topicIds }: Readonly<Post> | Readonly<Article>): boolean => people.has(userId) || topicIds.some((id) => tags.has(id))
    const writtenText = (content: string): string => content.replace(/<e>[^<]*<\/e>|<\/?u>/g, '')
    const dynamicList = found('6', posts.all(), (post) => isVisible(post, visitorId) && (isNamed(post) || holds(post.title, writtenText(post.content))))
    const articleList = found('5', articles.all(), (article) => isVisible(article, visitorId) && (isNamed(article) || holds(article.title, article.summary)))
    return {
      dynamicList: dynamicList.map((post) => cardOf(post, visitorId)),
      articleList: articleList.map((article) => ({ ...articleRowOf(article, visitorId), userAvatar: authorOf(article.userId).avatarUrl })),
      userList: found('2', users.all(), (user) => holds(user.userName)).map((user) => authorOf(user.userId)),
      petList: found('3', pets.all(), (pet) => holds(pet.petName, pet.varietyType)),
      topicList: found('4', topics.all(), (topic) => holds(topic.topicName)),
      circleList: found('7', circles.all(), (circle) => holds(circle.circleName)),
      questionList: [],
    }
  },
} satisfies Family
