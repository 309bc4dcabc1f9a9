import { areaList } from '@vant/area-data'
import type { DistrictNode } from '../src/api/address.ts'

/** Provinces, cities and districts. A region's code has six digits, two for each level; the digits of lower levels are zeros. */
const levels = [areaList.province_list, areaList.city_list, areaList.county_list]

const nodes = new Map<string, DistrictNode>()
/** The provinces, with their cities and districts. */
export const regions: DistrictNode[] = []

for (const [index, names] of levels.entries()) {
  for (const [id, name] of Object.entries(names)) {
    const node: DistrictNode = { id, adcode: id, name, fullname: name, level: index + 1 }
    const above = nodes.get(id.slice(0, index * 2).padEnd(6, '0'))
    nodes.set(id, node)
    if (above) (above.districts ??= []).push(node)
    else regions.push(node)
  }
}

/** Returns the regions from the province down to the one with this code, or an empty list for an unknown code. */
export function regionsDownTo(adcode: string): Pick<DistrictNode, 'adcode' | 'level' | 'fullname'>[] {
  const codes = new Set([adcode.slice(0, 2).padEnd(6, '0'), adcode.slice(0, 4).padEnd(6, '0'), adcode])
  const found = nodes.has(adcode) ? [...codes].flatMap((code) => nodes.get(code) ?? []) : []
  return found.map(({ id, level, fullname }) => ({ adcode: id, level, fullname }))
}
