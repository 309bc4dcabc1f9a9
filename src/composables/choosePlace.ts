import { chooseLocation } from '@/utils/device'
import { showFailure } from './useAction'

/** A place as posts and groups carry it. */
export interface ChosenPlace {
  addr: string
  longitude: number
  latitude: number
}

/** Where the map has no name for a point, it says one of these. */
const nameless = ['当前位置', '地图位置']

/** Lets the user pick a place; nothing when they turn back. */
export async function choosePlace(): Promise<ChosenPlace | undefined> {
  try {
    const { name, address, longitude, latitude } = await chooseLocation()
    return { addr: nameless.includes(name) ? address : name, longitude, latitude }
  } catch (error) {
    showFailure(error)
  }
}
