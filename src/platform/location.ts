import { toChineseMap } from './chineseMap'
import { openFetched } from './layers'

/** A point on a Chinese map, in GCJ-02 coordinates. Only `toChineseMap` takes a point in GPS coordinates. */
export interface MapPoint {
  latitude: number
  longitude: number
}

export interface Place extends MapPoint {
  /** The name of the place. A point without a name gets the name "当前位置" (the user's position) or "地图位置" (a point on the map). */
  name: string
  address: string
}

export interface PlaceWishes extends Partial<MapPoint> {
  keyword?: string
}

/** Returns the position of the phone. Rejects if the phone doesn't know it or the user doesn't allow it. */
export function readPosition(): Promise<MapPoint> {
  return new Promise((resolve, reject) => {
    const tell = ({ coords }: GeolocationPosition) => resolve(toChineseMap(coords))
    navigator.geolocation.getCurrentPosition(tell, () => reject(new Error('无法获取当前位置')), { timeout: 8000, maximumAge: 60_000 })
  })
}

/** Lets the user choose a place on the app's own simple map. Rejects with Error "已取消" if the user cancels. */
export async function pickPlace(wishes: PlaceWishes): Promise<Place> {
  const place = await openFetched<Place>(import('./PlacePicker.vue'), wishes)
  if (!place) throw new Error('已取消')
  return place
}

export interface ShownPlace extends MapPoint {
  /** The zoom level, as on most web maps: 18 is close enough to see single streets. The app's own map has no streets and stops at 14. */
  scale?: number
  address?: string
}

export async function showPlace(place: ShownPlace): Promise<void> {
  await openFetched(import('./PlaceViewer.vue'), place)
}
