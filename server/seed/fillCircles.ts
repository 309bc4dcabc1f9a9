import { circleMembers, circlePetitions, circles as circleTable, circleSections, circleVerdicts, type CircleMember, type CirclePetition } from '../records/circles.ts'
import { posts as postTable } from '../records/posts.ts'
import { picture } from './album.ts'
import { after, between, day, present, shuffled } from './chance.ts'
import { circleLife, circles, sectionWords } from './circles.ts'
import { crowdIds } from './crowd.ts'
import { idOf, userIdOf } from './ids.ts'
import { names, type Name } from './names.ts'

const hour = 3600

/** Creates the circles with their sections and first members. */
export function seedCircles(): void {
  for (const [circleName, { group, owner, cover, brief, nickName, sections, asksFirst }] of Object.entries(circles)) {
    const id = idOf('circle', circleName)
    const createDate = present - between(150, 400) * day
    const bgImage = circleLife[circleName]?.bgImage
    circleTable.put({
      id, circleName, coverImage: picture(cover).mediaUrl, bgImage: bgImage ? picture(bgImage).mediaUrl : '', brief, nickName,
      isJoinAuth: asksFirst ? '1' : '0', noteRule: asksFirst ? '1' : '2', userId: userIdOf(owner), groupId: idOf('group', group), createDate,
    })
    for (const [index, moduleName] of sections.entries()) {
      circleSections.put({ id: sectionId(circleName, moduleName), circleId: id, moduleName, sortNo: index + 1 })
    }
    const members = shuffled(names.filter((name) => name !== owner)).slice(0, between(8, 26))
    for (const [index, member] of [owner, ...members].entries()) {
      put(id, userIdOf(member), index === 0 ? '圈主' : '成员', index ? after(createDate, 150) : createDate)
    }
  }
}

/** Adds administrators, more members, requests to join and pinned posts. */
export function seedCircleLife(): void {
  for (const [circleName, { admins = [], joined = [], asking = [], refused = [], crowd = 0, pinned = [] }] of Object.entries(circleLife)) {
    const id = idOf('circle', circleName)
    const circle = circleTable.get(id)
    if (circle && asking.length) circleTable.put({ ...circle, isJoinAuth: '1' })
    for (const userId of crowdIds.slice(0, crowd)) put(id, userId, '成员', present - between(1, 140) * day)
    for (const [index, member] of [...admins, ...joined].entries()) put(id, userIdOf(member), index < admins.length ? '管理员' : '成员', present - between(20, 140) * day)
    for (const name of refused) petition(id, name, 2, 9 * day)
    for (const [index, name] of asking.entries()) petition(id, name, 0, (asking.length - index) * 7 * hour)
    for (const beginning of pinned) pin(id, beginning)
  }
}

function put(circleId: string, userId: string, vest: CircleMember['vest'], createDate: number): void {
  circleMembers.put({ circleId, userId, vest, createDate })
}

function petition(circleId: string, name: Name, status: CirclePetition['status'], ago: number): void {
  const userId = userIdOf(name)
  circleMembers.remove(`${circleId} ${userId}`)
  circlePetitions.put({ circleId, userId, status, reason: status ? '请先介绍一下你家的橘猫' : '', createDate: present - ago })
}

function pin(circleId: string, beginning: string): void {
  const post = postTable.all().find(({ title, content }) => ((title && `【${title}】`) + content).startsWith(beginning))
  if (post) circleVerdicts.put({ circleId, bizId: post.dynamicId, isHidden: false, message: '', createDate: post.createDate })
}

const homes = new Map(Object.entries(circles).flatMap(([name, { topics }]) => topics.map((topic): [string, string] => [topic, name])))
const orangeCats = /buding|boluo/

/** Returns the circle and the section for a post or an article. A cover with an orange cat always means the circle for orange cats. */
export function homeOf(topics: readonly string[], cover: string, text: string): { circleId: string; moduleId: string } {
  const name = orangeCats.test(cover) ? '橘猫后援会' : topics.flatMap((topic) => homes.get(topic) ?? [])[0]
  if (!name) return { circleId: '', moduleId: '' }
  const { sections = [] } = circles[name] ?? {}
  const words = text + topics.join(' ')
  const section = sections.find((each) => sectionWords[each] && new RegExp(sectionWords[each]).test(words)) ?? sections[0]
  return { circleId: idOf('circle', name), moduleId: section ? sectionId(name, section) : '' }
}

function sectionId(circleName: string, moduleName: string): string {
  return idOf('section', `${circleName} ${moduleName}`)
}
