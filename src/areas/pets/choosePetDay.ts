import { chooseDate } from '@/platform/dialogs'
import { Format, readDate } from '@/utils/dates'

/** The default for the earliest day that can be chosen. It is so long ago because some pets get very old, such as tortoises and parrots. */
const earliestDay = '1950-01-01'

/** Lets the user choose a special day of a pet, such as its birthday. The day can't be in the future. All days have the format "yyyy-MM-dd". */
export async function choosePetDay(title: string, current = '', earliest = earliestDay): Promise<string | undefined> {
  const day = await chooseDate({ title, value: current ? readDate(current) : undefined, min: readDate(earliest) })
  return day && Format(day, 'yyyy-MM-dd')
}
