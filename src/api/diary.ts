import { readDate } from '@/utils/dates'
import type { Freshness } from './bindApi'
import { filled } from './filled'
import { change, load, rows } from './mainAjax'
import { parsed, pick, type MediaItem, type Paging } from './records'

/** The four categories of records in a pet's diary: cleaning, care, quick notes and special events. */
export type Category = '清洁' | '养育' | '随手记' | '大事记'

/** More fields of a diary record. They are sent as one JSON text in `dataExt`. */
export interface DiaryExtras {
  /** The heading: the `tag`, or a text that the user has chosen, such as "狂犬疫苗" (rabies vaccine). */
  title?: string
  /** Shown beside the heading. */
  subTitle?: string
  /** In kilograms, unlike `PetInfo.weight`, which is in grams. */
  weight?: number
}

interface Common {
  petId: string
  type: Category
  /** The kind of record within its category, such as "刷牙" (teeth brushed). */
  tag: string
  scope: 'public' | 'private'
  content: string
}

/** A record in a pet's diary. It can have pictures or one video. */
export interface PetRecord extends Common, DiaryExtras {
  id: string
  /** The author. */
  userId: string
  recordDate: Date
  imageList: MediaItem[]
  videoList: MediaItem[]
  petName: string
  petAvatarUrl: string
}

/** A record as servers send it, with the `DiaryExtras` as JSON text in `dataExt`. */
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
  /** The kind of record. If it is missing or empty, records of all kinds are returned. */
  tag?: string
}

const blank = { imageList: [], videoList: [] }
const fixed = ['petId', 'type', 'tag', 'recordDate', 'scope', 'content', 'images', 'videos'] as const

export const addDiary = (draft: DiaryDraft) => change('/petRecord/add', packed(draft))
export const editDiary = ({ id, ...draft }: DiaryDraft & { id: string }) => change('/petRecord/update', { id, ...packed(draft) })
export const removeDiary = (id: string) => change('/petRecord/del', { id })
export const getDiaries = ({ petId, type, tag, pageNo = 1, pageSize = 10 }: DiaryQuery) =>
  rows<DiaryRow>('/petRecord/byPetList', { petId, type, tag, pageNo, pageSize }, blank).then((list) => list.map(read))
/** Returns undefined if the record doesn't exist, or if it is private and belongs to another user. */
export async function getDetail(id: string, freshness: Freshness = {}): Promise<PetRecord | undefined> {
  const row = await load<DiaryRow | undefined>('/petRecord/detail', { id }, freshness, blank)
  return row && read(row)
}

function packed(draft: DiaryDraft) {
  const extras = Object.entries(draft).filter(([name]) => !fixed.some((each) => each === name))
  return { ...pick(draft, ...fixed), dataExt: JSON.stringify(Object.fromEntries(extras)) }
}

/**
 * Copies the fields of `dataExt` into the record. If `dataExt` wrongly contains an `imageList` or a `videoList` that isn't a list, `filled`
 * replaces this value with an empty list.
 */
function read({ dataExt, ...row }: DiaryRow): PetRecord {
  const whole = filled({ ...row, ...parsed<DiaryExtras>(dataExt) }, blank)
  // Earlier versions stored the typed weight in `subTitle`, for example "7.kg".
  const subTitle = whole.weight ? `${whole.weight}kg` : whole.subTitle
  return { ...whole, subTitle, recordDate: readDate(whole.recordDate) }
}
