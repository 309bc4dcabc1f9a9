import type { Name } from '../names.ts'

interface Home {
  receiver: string
  /** The code of the district. */
  adcode: string
  address: string
}

/** The delivery addresses of the buyers. The first address of each buyer is the default address. */
export const homes: Partial<Record<Name, Home[]>> = {
  linxia: [
    { receiver: '林夏', adcode: '310104', address: '梧桐里12号302室' },
    { receiver: '林夏（公司）', adcode: '310106', address: '晴川大厦9楼，放前台' },
  ],
  achen: [{ receiver: '阿晨', adcode: '440305', address: '海风花园3栋1204' }],
  xiaoman: [{ receiver: '小满', adcode: '330108', address: '江畔路20号5单元601' }],
  suyi: [{ receiver: '苏一一', adcode: '320106', address: '银杏巷7号2单元504' }],
  moli: [{ receiver: '茉莉', adcode: '420106', address: '书香苑11栋，放书架旁边的柜子' }],
  nana: [{ receiver: '娜娜', adcode: '500103', address: '半山坡道3号，从六楼进门' }],
}
