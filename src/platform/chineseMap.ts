import type { MapPoint } from './location'

/** Converts GPS coordinates into those of Chinese maps (GCJ-02). Within China, the two differ by some hundred metres. */
export function toChineseMap({ latitude, longitude }: MapPoint): MapPoint {
  const isInChina = longitude > 73.66 && longitude < 135.05 && latitude > 3.86 && latitude < 53.55
  if (!isInChina) return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const waves = (value: number, heights: number[], lengths: number[]) =>
    heights.reduce((sum, height, index) => sum + height * Math.sin((value * Math.PI) / (lengths[index] ?? 1)), 0) * (2 / 3)
  const shared = 0.1 * x * y + waves(x, [20, 20], [1 / 6, 1 / 2])
  const root = Math.sqrt(Math.abs(x))
  const north = -100 + 2 * x + 3 * y + 0.2 * y * y + 0.2 * root + shared + waves(y, [20, 40, 160, 320], [1, 3, 12, 30])
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * root + shared + waves(x, [20, 40, 150, 300], [1, 3, 12, 30])

  const radians = Math.PI / 180
  const [radius, flattening] = [6378245, 0.006693421622965943]
  const curve = 1 - flattening * Math.sin(latitude * radians) ** 2
  return {
    latitude: latitude + north / (((radius * (1 - flattening)) / curve ** 1.5) * radians),
    longitude: longitude + east / ((radius / Math.sqrt(curve)) * Math.cos(latitude * radians) * radians),
  }
}
