import type { MapPoint, Place } from './location'

/** Some well-known parks and sights, by city and district. The coordinates are exact to about a kilometre. */
const table: Record<string, [district: string, name: string, latitude: number, longitude: number][]> = {
  北京市: [
    ['朝阳区', '朝阳公园', 39.944, 116.483],
    ['朝阳区', '奥林匹克森林公园', 40.018, 116.392],
    ['朝阳区', '日坛公园', 39.915, 116.444],
    ['东城区', '天坛公园', 39.882, 116.407],
    ['东城区', '地坛公园', 39.953, 116.416],
    ['西城区', '北海公园', 39.926, 116.389],
    ['海淀区', '玉渊潭公园', 39.917, 116.317],
    ['海淀区', '颐和园', 40.0, 116.275],
  ],
  上海市: [
    ['浦东新区', '世纪公园', 31.215, 121.552],
    ['黄浦区', '人民公园', 31.232, 121.474],
    ['黄浦区', '复兴公园', 31.219, 121.469],
    ['长宁区', '中山公园', 31.222, 121.417],
    ['徐汇区', '徐家汇公园', 31.2, 121.442],
    ['静安区', '大宁公园', 31.276, 121.452],
    ['杨浦区', '共青森林公园', 31.319, 121.548],
  ],
  广州市: [
    ['越秀区', '越秀公园', 23.14, 113.266],
    ['白云区', '白云山', 23.183, 113.297],
    ['天河区', '天河公园', 23.127, 113.367],
    ['天河区', '珠江公园', 23.123, 113.342],
    ['海珠区', '海珠湖公园', 23.076, 113.325],
  ],
  深圳市: [
    ['福田区', '莲花山公园', 22.557, 114.058],
    ['福田区', '笔架山公园', 22.561, 114.079],
    ['罗湖区', '荔枝公园', 22.545, 114.102],
    ['南山区', '深圳湾公园', 22.518, 113.95],
    ['南山区', '中山公园', 22.548, 113.922],
  ],
  杭州市: [
    ['西湖区', '西湖', 30.246, 120.148],
    ['西湖区', '太子湾公园', 30.229, 120.145],
    ['西湖区', '西溪国家湿地公园', 30.27, 120.064],
    ['拱墅区', '城北体育公园', 30.328, 120.176],
  ],
  成都市: [
    ['青羊区', '人民公园', 30.657, 104.057],
    ['青羊区', '浣花溪公园', 30.66, 104.03],
    ['武侯区', '望江楼公园', 30.63, 104.09],
    ['成华区', '塔子山公园', 30.64, 104.125],
  ],
  重庆市: [
    ['渝中区', '鹅岭公园', 29.553, 106.537],
    ['渝北区', '中央公园', 29.719, 106.57],
    ['沙坪坝区', '沙坪公园', 29.557, 106.459],
  ],
  武汉市: [
    ['武昌区', '沙湖公园', 30.57, 114.33],
    ['武昌区', '东湖', 30.556, 114.38],
    ['江汉区', '中山公园', 30.583, 114.273],
    ['江岸区', '解放公园', 30.613, 114.298],
  ],
  南京市: [
    ['玄武区', '玄武湖公园', 32.073, 118.796],
    ['玄武区', '中山陵', 32.059, 118.848],
    ['建邺区', '莫愁湖公园', 32.037, 118.757],
  ],
  苏州市: [
    ['姑苏区', '桂花公园', 31.291, 120.638],
    ['工业园区', '金鸡湖', 31.309, 120.705],
  ],
  西安市: [
    ['碑林区', '兴庆宫公园', 34.256, 108.98],
    ['雁塔区', '大唐芙蓉园', 34.213, 108.969],
  ],
  天津市: [
    ['南开区', '水上公园', 39.087, 117.168],
    ['河西区', '人民公园', 39.107, 117.214],
  ],
  长沙市: [
    ['开福区', '烈士公园', 28.213, 112.995],
    ['岳麓区', '岳麓山', 28.183, 112.935],
  ],
  郑州市: [['二七区', '人民公园', 34.759, 113.657]],
  济南市: [
    ['历下区', '大明湖公园', 36.676, 117.023],
    ['历下区', '泉城公园', 36.648, 117.021],
  ],
  青岛市: [['市南区', '中山公园', 36.062, 120.348]],
  大连市: [['西岗区', '劳动公园', 38.91, 121.63]],
  沈阳市: [['皇姑区', '北陵公园', 41.847, 123.423]],
  哈尔滨市: [['松北区', '太阳岛公园', 45.793, 126.591]],
  厦门市: [['思明区', '中山公园', 24.46, 118.089]],
  福州市: [['鼓楼区', '西湖公园', 26.094, 119.29]],
  昆明市: [['五华区', '翠湖公园', 25.049, 102.703]],
}

export const places: Place[] = Object.entries(table).flatMap(([city, parks]) =>
  parks.map(([district, name, latitude, longitude]) => ({ name, address: city + district, latitude, longitude })),
)

/** Returns up to 20 places, the nearest first. Each word of `keyword` must be part of the text `address + name`. */
export function findPlaces(centre: MapPoint, keyword = ''): Place[] {
  const words = keyword.trim().split(/\s+/)
  const found = places.filter(({ name, address }) => words.every((word) => (address + name).includes(word)))
  return found.sort((one, other) => distanceBetween(centre, one) - distanceBetween(centre, other)).slice(0, 20)
}

/** Describes a point on the map by a known place within 3 km, by the city of a known place within 40 km, or by its coordinates. */
export function describePoint(point: MapPoint): string {
  const [nearest] = findPlaces(point)
  const distance = nearest ? distanceBetween(point, nearest) : Infinity
  if (nearest && distance < 3) return `${nearest.address}${nearest.name}附近`
  if (nearest && distance < 40) return nearest.address.replace(/市.*/, '市')
  return `纬度 ${point.latitude.toFixed(4)}，经度 ${point.longitude.toFixed(4)}`
}

/** Returns the approximate distance in kilometres. */
export function distanceBetween(one: MapPoint, other: MapPoint): number {
  const north = (one.latitude - other.latitude) * 111
  const east = (one.longitude - other.longitude) * 111 * Math.cos((one.latitude * Math.PI) / 180)
  return Math.hypot(north, east)
}
