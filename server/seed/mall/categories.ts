import type { CategoryGroup } from '../../../src/api/goods.ts'
import { picture } from '../album.ts'
import { idOf } from '../ids.ts'

/** The categories of goods, in groups. Each category has a picture and belongs to a tab of the mall's home page. */
const tree = {
  猫猫: {
    猫粮: ['主粮', 'good-salmon'],
    猫罐头: ['零食罐头', 'good-cans'],
    猫零食: ['零食罐头', 'good-freeze'],
    猫砂: ['猫砂清洁', 'good-litter'],
    猫砂盆: ['猫砂清洁', 'good-tray'],
    逗猫玩具: ['玩具', 'good-wand'],
    猫抓板: ['玩具', 'good-scratcher'],
  },
  狗狗: {
    狗粮: ['主粮', 'good-puppy'],
    磨牙零食: ['零食罐头', 'good-bones'],
    狗狗玩具: ['玩具', 'good-toys'],
  },
  小宠: {
    草料: ['主粮', 'good-hay'],
    小宠主粮: ['主粮', 'good-greens'],
    小宠零食: ['零食罐头', 'good-carrot'],
  },
  清洁护理: {
    洗澡: ['猫砂清洁', 'good-shampoo'],
    梳毛: ['猫砂清洁', 'good-comb'],
    刷牙: ['猫砂清洁', 'good-toothbrush'],
    家庭药箱: ['猫砂清洁', 'good-kit'],
  },
  出行: {
    牵引绳: ['出行', 'good-leash'],
    项圈: ['出行', 'good-collar'],
    航空箱: ['出行', 'good-carrier'],
    水杯: ['出行', 'good-bottle'],
  },
  家居: {
    窝垫: ['家居', 'good-bed'],
    毯子: ['家居', 'good-blanket'],
    碗: ['家居', 'good-slowbowl'],
    饮水机: ['家居', 'good-fountain'],
  },
} as const satisfies Record<string, Record<string, [tab: string, picture: string]>>

type Tree = typeof tree
export type CategoryName = { [Group in keyof Tree]: keyof Tree[Group] }[keyof Tree]

export const categoryIdOf = (name: CategoryName) => idOf('category', name)
export const tabIdOf = (name: string) => idOf('mallTab', name)

const all = Object.entries(tree).flatMap(([group, below]) =>
  Object.entries<readonly [string, string]>(below).map(([name, [tab, image]]) => ({ group, tab, id: idOf('category', name), name, image: picture(image).mediaUrl })),
)

export const categoryGroups: CategoryGroup[] = Object.keys(tree).map((group) => ({
  id: idOf('categoryGroup', group),
  name: group,
  type: group,
  list: all.filter((each) => each.group === group).map(({ id, name, image }) => ({ id, name, image })),
}))

export const mallTabs = [...new Set(all.map(({ tab }) => tab))].map((name) => ({ id: tabIdOf(name), name }))

const known = new Map(all.map((category) => [category.id, category]))

export function categoryNameOf(id: string): string {
  return known.get(id)?.name ?? ''
}

/** Returns true if the category `id` is in `askedFor`, which is the id of a category, a group of categories or a tab. */
export function isWithin(id: string, askedFor: string): boolean {
  const { group = '', tab = '' } = known.get(id) ?? {}
  return [id, idOf('categoryGroup', group), tabIdOf(tab)].includes(askedFor)
}
