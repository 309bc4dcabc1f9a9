import { readDate } from '@/utils/dates'
import type { Freshness } from './bindApi'
import { filled } from './filled'
import { change, load, rows } from './mainAjax'
import { parsed, pick, type MediaItem, type Paging } from './records'

/** The four parts of a pet's care diary: cleaning, rearing, quick notes and big days. */
export type Category = '清洁' | '养育' | '随手记' | '大事记'

/** What only some kinds of record have. It travels as one JSON text. */
export interface DiaryExtras {
  /** The heading: the kind, or what exactly was done. */
  title?: string
  /** Stands beside the heading. */
  subTitle?: string
  /** Kilograms, unlike a pet's own weight. */
  weight?: number
}

interface Common {
  petId: string
  type: Category
  /** The kind within its category. */
  tag: string
  scope: 'public' | 'private'
  content: string
}

/** One entry of a pet's care diary, with pictures or one video. */
export interface PetRecord extends Common, DiaryExtras {
  id: string
  /** Whose it is. */
  userId: string
  recordDate: Date
  imageList: MediaItem[]
  videoList: MediaItem[]
  petName: string
  petAvatarUrl: string
}

/** As the server keeps it. */
export type DiaryRow = Omit<PetRecord, 'recordDate' | keyof DiaryExtras> & { recordDate: string; dataExt: string }

interface DiaryDraft extends Common, DiaryExtras {
  /** "yyyy-MM-dd HH:mm:ss" */
  recordDate: string
  images: MediaItem[]
  videos: MediaItem[]
}

interface DiaryQuery extends Paging {
  petId: string
  type?: Category
  /** Empty for every kind of the category. */
  tag?: string
}

const blank = { imageList: [], videoList: [] }
const fixed = ['petId', 'type', 'tag', 'recordDate', 'scope', 'content', 'images', 'videos'] as const

export const addDiary = (draft: DiaryDraft) => change('/petRecord/add', packed(draft))
export const editDiary = ({ id, ...draft }: DiaryDraft & { id: string }) => change('/petRecord/update', { id, ...packed(draft) })
export const removeDiary = (id: string) => change('/petRecord/del', { id })
export const getDiaries = ({ petId, type, tag, pageNo = 1, pageSize = 10 }: DiaryQuery) =>
  rows<DiaryRow>('/petRecord/byPetList', { petId, type, tag, pageNo, pageSize }, blank).then((list) => list.map(read))
/** Nothing where the record was deleted. */
export async function getDetail(id: string, freshness: Freshness = {}): Promise<PetRecord | undefined> {
  const row = await load<DiaryRow | undefined>('/petRecord/detail', { id }, freshness, blank)
  return row && read(row)
}

function packed(draft: DiaryDraft) {
  const extras = Object.entries(draft).filter(([name]) => !fixed.some((each) => each === name))
  return { ...pick(draft, ...fixed), dataExt: JSON.stringify(Object.fromEntries(extras)) }
}

/** An extra field wins over one of the record itself, and is no more to be trusted. */
function read({ dataExt, ...row }: DiaryRow): PetRecord {
  const whole = filled({ ...row, ...parsed<DiaryExtras>(dataExt) }, blank)
  return { ...whole, recordDate: readDate(whole.recordDate) }
}
