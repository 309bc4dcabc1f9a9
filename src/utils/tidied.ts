/**
 * Servers write an id, a code or a count as a number or as its text. Here each field has one form, whatever they write: what ends in
 * "Count" and these are numbers, all others are texts. (A yes or no that may be either is read by `isSet`.)
 *
 * Some names mean two things: the `type` of a post is a text, that of its card a number. Then the call of the record that differs
 * from this table says so, and the compiler asks for it (`api/filled`). In messages, which no call brings, `extrasIn` does.
 */
const numbers = [
  // How many, how much, how large
  'bounty', 'canNumber', 'canVal', 'catMoney', 'charm', 'count', 'countNum', 'evenDay', 'foodNumber', 'freeNum', 'goodsMoney', 'goodsNum', 'maxRecentMsg',
  'money', 'progress', 'quantity', 'signReward', 'stock', 'targetNum', 'totalQuantity', 'totalSales', 'updateValue',
  'distance', 'duration', 'height', 'imgHeight', 'imgWidth', 'latitude', 'longitude', 'shopLat', 'shopLng', 'size', 'weight', 'width',
  'logisticsScore', 'score', 'serviceScore', 'sortNo',
  // When
  'createTime', 'delMsgTime', 'endDate', 'lastMsgDate', 'time',
  // Which
  'applyType', 'chatType', 'cmd', 'hrefType', 'level', 'msgType', 'myRule', 'noticeType', 'operationType', 'orderStatus', 'payplatForm', 'petType', 'rule',
  'sex', 'shopStatus', 'sort', 'status', 'toObjType', 'updateType', 'userNum',
  // Whether
  'confirm', 'hasOrder', 'isAudio', 'isAuth', 'isSign', 'sign', 'signStatus',
] as const
export type NumberField = (typeof numbers)[number] | `${string}Count`

/** How many rows of all replies were empty. A page that lacks some is no shorter for it. */
let emptyRows = 0
export const countEmptyRows = () => emptyRows

/** A reply as the app reads it: an empty field is absent, an empty row is left out, and each field has its form. */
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

/** What is neither a number nor the text of one stays: "1.2w". */
export const asNumber = (value: unknown) => (typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value)
export const asText = (value: unknown) => (typeof value === 'number' ? String(value) : value)
