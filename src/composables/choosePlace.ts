import { chooseLocation } from '@/utils/device'
import { showFailure } from './useAction'

/** The place of a post or a group. */
export interface ChosenPlace {
  addr: string
  longitude: number
  latitude: number
}

/** The map returns one of these names for a point without a name. The address of the point is then shown instead. */
const nameless = ['当前位置', '地图位置']

/** Lets the user pick a place on the map. Returns undefined if the user cancels. After a failure, shows a message and returns undefined, too. */
export async function choosePlace(): Promise<ChosenPlace | undefined> {
  try {
    const { name, address, longitude, latitude } = await chooseLocation()
    return { addr: nameless.includes(name) ? address : name, longitude, latitude }
  } catch (error) {
    showFailure(error)
  }
}
