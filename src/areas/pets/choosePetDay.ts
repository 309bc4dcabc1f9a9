import { chooseDate } from '@/platform/dialogs'
import { Format, readDate } from '@/utils/dates'

/** Tortoises and parrots grow old. */
const earliestDay = '1950-01-01'

/** Asks for one of a pet's days, none of which lies ahead. Days are "yyyy-MM-dd". */
export async function choosePetDay(title: string, current = '', earliest = earliestDay): Promise<string | undefined> {
  const day = await chooseDate({ title, value: current ? readDate(current) : undefined, min: readDate(earliest) })
  return day && Format(day, 'yyyy-MM-dd')
}
