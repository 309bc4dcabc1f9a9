import { chooseLocation } from '@/utils/device'
import { showFailure } from './useAction'

/** The place of a post or a group. */
export interface ChosenPlace {
  addr: string
  longitude: number
  latitude: number
}

/** The names that the map returns for points without a name. The app shows the address of the point instead. */
const nameless = ['当前位置', '地图位置']

/** Lets the user pick a place on the map. Returns undefined if the user cancels or an error occurs. Errors are shown to the user. */
export async function choosePlace(): Promise<ChosenPlace | undefined> {
  try {
    const { name, address, longitude, latitude } = await chooseLocation()
    return { addr: nameless.includes(name) ? address : name, longitude, latitude }
  } catch (error) {
    showFailure(error)
  }
}
