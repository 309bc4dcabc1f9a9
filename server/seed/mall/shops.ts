/*
 * Defines the five demo shops, keyed by their display names, and derives the type of valid shop
 * names from those keys. Each shop is tied to a demo user as its owner, and its province and city
 * match that owner's entry in the people data, so moving one means moving the other.
 */
import type { Name } from '../names.ts'

/**
 * Describes the shape of one shop; the shop's name is not a field because it is the key of the
 * object.
 */
interface Row {
  owner: Name
  /**
   * A picture name without folder or extension. The part after "shop-" is the stem of the avatar
   * name of one of the owner's pets, for example "erha" for dalong.
   */
  logo: string
  intro: string
  /**
   * Must describe the same district as the code below. For example, 330110 reads as 33 for the
   * province, 01 for the city and 10 for the district.
   */
  place: [province: string, city: string, area: string]
  /** The code of the district. */
  code: string
  /**
   * Street part only; province, city and district come from the place and are not repeated here.
   */
  address: string
  /**
   * Longitude comes first. Swapped, a pair such as 119.98 and 30.27 would give a latitude above
   * 90, which doesn't exist.
   */
  position: [longitude: number, latitude: number]
  starCount: number
}

/**
 * The rows are checked with "satisfies" instead of a type annotation. Annotating the object as a
 * record with string keys would turn its key type into plain string, and the name type below would
 * then accept any text.
 */
export const shops = {
  毛球杂货铺: { owner: 'xiaoman', logo: 'shop-meiqiu', intro: '玩具、猫砂和软窝，每一件煤球都试过', place: ['浙江省', '杭州市', '余杭区'], code: '330110', address: '绒线街8号毛球杂货铺仓库', position: [119.98, 30.27], starCount: 352 },
  豆豆粮仓: { owner: 'doudou', logo: 'shop-doudou', intro: '配料表看得懂的粮，才敢给豆豆吃', place: ['河北省', '石家庄市', '长安区'], code: '130102', address: '谷仓路21号3号库', position: [114.54, 38.04], starCount: 816 },
  陈妈的零食铺: { owner: 'chenma', logo: 'shop-juanjuan', intro: '厨房里出来的零食，当天做当天烘', place: ['广东省', '广州市', '越秀区'], code: '440104', address: '榕荫里5号首层', position: [113.27, 23.13], starCount: 1204 },
  兔兔草料铺: { owner: 'kiki', logo: 'shop-tutu', intro: '小小的朋友，也有认真的饭', place: ['福建省', '厦门市', '思明区'], code: '350203', address: '白鹭巷17号', position: [118.08, 24.45], starCount: 268 },
  队长出行装备: { owner: 'dalong', logo: 'shop-erha', intro: '山里海边都用过，拆不坏的才上架', place: ['云南省', '昆明市', '西山区'], code: '530112', address: '滇池路66号院4栋', position: [102.67, 25.02], starCount: 431 },
} satisfies Record<string, Row>

/**
 * The union of the five keys. It follows the object by itself, so adding a shop extends it, and
 * renaming one turns uses of the old name into type errors.
 */
export type ShopName = keyof typeof shops
