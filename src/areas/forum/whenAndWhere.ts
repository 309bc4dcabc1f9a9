import { dateDiff } from '@/utils/dates'

/** "08:12 江西南昌": a question or an answer came then and from there, where the server knows it. */
export function whenAndWhere({ createDate, createRegion }: { createDate: string; createRegion?: string }): string {
  return [dateDiff(createDate), createRegion?.replace('省', '').replace('市', '')].filter(Boolean).join(' ')
}
