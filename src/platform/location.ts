import { toChineseMap } from './chineseMap'
import { openFetched } from './layers'

/**
 * Where the phone is, and places on a map. No map service is needed: the map is drawn from a small table of cities and
 * parks. Coordinates are those of Chinese maps (GCJ-02).
 */
export interface MapPoint {
  latitude: number
  longitude: number
}

export interface Place extends MapPoint {
  /** "当前位置" and "地图位置" for points without a name. */
  name: string
  address: string
}

export interface PlaceWishes extends Partial<MapPoint> {
  keyword?: string
}

/** Rejects when the phone can't tell, or isn't allowed to. */
export function readPosition(): Promise<MapPoint> {
  return new Promise((resolve, reject) => {
    const tell = ({ coords }: GeolocationPosition) => resolve(toChineseMap(coords))
    navigator.geolocation.getCurrentPosition(tell, () => reject(new Error('无法获取当前位置')), { timeout: 8000, maximumAge: 60_000 })
  })
}

/** Lets the user pick a place, beginning around the given point; leaving rejects with Error "已取消". */
export async function pickPlace(wishes: PlaceWishes): Promise<Place> {
  const place = await openFetched<Place>(import('./PlacePicker.vue'), wishes)
  if (!place) throw new Error('已取消')
  return place
}

export interface ShownPlace extends MapPoint {
  /** How near the map is, in the usual steps of web maps: 18 shows a street. */
  scale?: number
  address?: string
}

export async function showPlace(place: ShownPlace): Promise<void> {
  await openFetched(import('./PlaceViewer.vue'), place)
}
