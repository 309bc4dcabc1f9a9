import type { Name } from '../names.ts'

interface Home {
  receiver: string
  /** Of the district. */
  adcode: string
  address: string
}

/** Where the first people receive their parcels, the default first. */
export const homes: Partial<Record<Name, Home[]>> = {
  linxia: [
    { receiver: '林夏', adcode: '310104', address: '梧桐里12号302室' },
    { receiver: '林夏（公司）', adcode: '310106', address: '晴川大厦9楼，放前台' },
  ],
  achen: [{ receiver: '阿晨', adcode: '440305', address: '海风花园3栋1204' }],
  xiaoman: [{ receiver: '小满', adcode: '330108', address: '江畔路20号5单元601' }],
}
