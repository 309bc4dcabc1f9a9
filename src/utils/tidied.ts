/**
 * Servers may send a number as text, or a text as number. Fields in this table, and fields whose names end in "Count", become numbers.
 * Numbers in all other fields become texts. Lists of numbers stay unchanged.
 *
 * If a record needs another type, its API function converts the field, for example with `{ type: Number }` (see `api/filled`).
 */
const numbers = [
  // Amounts, sizes, positions and scores
  'bounty', 'canNumber', 'canVal', 'catMoney', 'charm', 'count', 'countNum', 'evenDay', 'foodNumber', 'freeNum', 'goodsMoney', 'goodsNum', 'maxRecentMsg',
  'money', 'progress', 'quantity', 'signReward', 'stock', 'targetNum', 'totalQuantity', 'totalSales', 'updateValue',
  'distance', 'duration', 'height', 'imgHeight', 'imgWidth', 'latitude', 'longitude', 'shopLat', 'shopLng', 'size', 'weight', 'width',
  'logisticsScore', 'score', 'serviceScore', 'sortNo',
  // Times
  'createTime', 'delMsgTime', 'endDate', 'lastMsgDate', 'time',
  // Codes and user numbers
  'applyType', 'chatType', 'cmd', 'hrefType', 'level', 'msgType', 'myRule', 'noticeType', 'operationType', 'orderStatus', 'payplatForm', 'petType', 'rule',
  'sex', 'shopStatus', 'sort', 'status', 'toObjType', 'updateType', 'userNum',
  // Flags
  'confirm', 'hasOrder', 'isAudio', 'isAuth', 'isSign', 'sign', 'signStatus',
] as const
export type NumberField = (typeof numbers)[number] | `${string}Count`

/** The number of null rows that were removed from lists so far. `usePagedList` uses it to find out whether the server sent a full page. */
let emptyRows = 0
export const countEmptyRows = () => emptyRows

/** Removes null fields and null rows from a response, and corrects the types of numbers and texts. */
export function tidied<Value>(value: Value): Value
export function tidied(value: unknown): unknown {
  if (value === null) return undefined
  if (typeof value !== 'object') return value
  if (Array.isArray(value)) {
    const rows = value.filter((row) => row !== null)
    emptyRows += value.length - rows.length
    return rows.map((row: unknown) => tidied(row))
  }
  const fields = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(fields.map(([name, field]) => [name, isNumber(name) ? asNumber(tidied(field)) : asText(tidied(field))]))
}

const known = new Set<string>(numbers)
const isNumber = (name: string) => known.has(name) || name.endsWith('Count')

/** Converts a text to a number. A text that isn't a number, such as "1.2w", stays unchanged. */
export const asNumber = (value: unknown) => (typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value)
export const asText = (value: unknown) => (typeof value === 'number' ? String(value) : value)
