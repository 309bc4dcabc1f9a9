import { areaList } from '@vant/area-data'
import type { DistrictNode } from '../src/api/address.ts'

/** The regions of China down to the district. A code has six digits, two for each level; those below are filled with zeros. */
const levels = [areaList.province_list, areaList.city_list, areaList.county_list]

const nodes = new Map<string, DistrictNode>()
/** Provinces, with everything below them. */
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

/** The names from the province down to the region with this code; none for an unknown one. */
export function regionsDownTo(adcode: string): Pick<DistrictNode, 'adcode' | 'level' | 'fullname'>[] {
  const codes = new Set([adcode.slice(0, 2).padEnd(6, '0'), adcode.slice(0, 4).padEnd(6, '0'), adcode])
  const found = nodes.has(adcode) ? [...codes].flatMap((code) => nodes.get(code) ?? []) : []
  return found.map(({ id, level, fullname }) => ({ adcode: id, level, fullname }))
}
