import type { Mention } from '../../src/api/records.ts'
import { pets as petTable } from '../records/pets.ts'
import { posts as postTable, type Post } from '../records/posts.ts'
import { clip, morePictures, picture } from './album.ts'
import { between, chance, lastAround, present, recently } from './chance.ts'
import { homeOf } from './fillCircles.ts'
import { idOf, userIdOf } from './ids.ts'
import { names } from './names.ts'
import { people } from './people.ts'
import { places } from './places.ts'
import { posts, unpassed, type Row } from './posts.ts'
import { stories } from './stories.ts'
import { videos, waitingVideo } from './videos.ts'

/**
 * Scenes that fit only one season, each with a month and a day. A post from `posts` whose cover picture shows such a scene gets a date near
 * this day.
 */
const seasons: Record<string, [number, number]> = {
  snow: [1, 10],
  newYear: [2, 5],
  festival: [2, 18],
  blossom: [3, 28],
  garden: [4, 16],
  pool: [7, 8],
  summer: [7, 20],
  beach: [8, 6],
  autumn: [11, 8],
  christmas: [12, 21],
}

export function seedPosts(): void {
  const times = timesOf(posts)
  const written = posts.map((row, index) => postOf(row, times[index] ?? present))
  const waiting = unpassed.map(([state, row]) => ({ ...postOf(row, present - between(600, 20_000)), isCheck: state }))
  const filmed = videos.map((video) => videoOf(video, recently(12)))
  const waitingFilm = { ...videoOf(waitingVideo, present - 900), isCheck: '2' }
  const told = stories.map(({ row, hours }) => postOf(row, present - hours * 3600))
  for (const post of [...written, ...waiting, ...filmed, waitingFilm, ...told].sort((one, other) => one.createDate - other.createDate)) postTable.put(post)
}

/** Returns a time for each post. A user's posts have the same order as in `rows`, except posts with a scene from `seasons`. */
function timesOf(rows: readonly Row[]): number[] {
  const free = new Map(
    names.map((name) => [
      name,
      rows
        .filter((row) => row[0] === name)
        .map(() => recently(150))
        .sort((one, other) => one - other),
    ]),
  )
  return rows.map(([author, pictures]) => {
    const season = seasons[pictures.split(/[- ]/)[1] ?? '']
    const next = free.get(author)?.shift() ?? present
    return season ? lastAround(...season) : next
  })
}

export const postId = ([author, pictures]: Row) => idOf('post', `${author} ${pictures}`)

function postOf([author, pictures, text, topicNames, place]: Row, createDate: number): Post {
  const [cover = '', more = '0'] = pictures.split(' ')
  const [, title = '', content = ''] = /^(?:【(.*?)】)?(.*)$/s.exec(text) ?? []
  const topics = topicNames?.split(' ') ?? []
  const { circleId, moduleId } = homeOf(topics, cover, text)
  // Some posts weren't written in the circle, but only name it as a theme.
  const isTheme = circleId && chance() <= 0.4
  const userId = userIdOf(author)
  const pet = petTable.get(idOf('pet', `${cover.split(/[_-]/)[0]}-avatar`))
  return {
    dynamicId: postId([author, pictures, text]),
    userId,
    petId: pet?.userId === userId ? pet.petId : '',
    type: '2',
    media: [picture(cover), ...morePictures(cover, Number(more))].map((media, sortNo) => ({ ...media, sortNo })),
    title,
    content,
    mention: mentionsIn(content),
    topicIds: topics.map((topic) => idOf('topic', topic)),
    ...(isTheme ? { circleIds: [circleId], circleId: '', moduleId: '' } : { circleIds: [], circleId, moduleId }),
    groupId: '',
    addr: place ?? '',
    longitude: place && places[place][0],
    latitude: place && places[place][1],
    createDate,
    createRegion: people[author].place[0],
    isCheck: '1',
    shareCount: between(0, 12),
    isDeleted: false,
  }
}

function videoOf([name, row]: (typeof videos)[number], createDate: number): Post {
  return { ...postOf(row, createDate), type: '3', media: [clip(name)] }
}

export function mentionsIn(content: string): Mention[] {
  return [...content.matchAll(/<u>(.*?)<\/u>/g)].map(([, userName = '']) => {
    const name = names.find((each) => people[each].name === userName)
    if (!name) throw new Error(`Nobody is called ${userName}`)
    return { userId: userIdOf(name), userName }
  })
}
