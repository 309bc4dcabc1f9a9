import { dateDiff } from '@/utils/dates'

/**
 * Returns when and where a question or an answer was written, such as "08:12 江西南昌". If the server doesn't know the place, returns only the
 * time.
 */
export function whenAndWhere({ createDate, createRegion }: { createDate: string; createRegion?: string }): string {
  return [dateDiff(createDate), createRegion?.replace('省', '').replace('市', '')].filter(Boolean).join(' ')
}
