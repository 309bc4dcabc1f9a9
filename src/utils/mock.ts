/** These functions create random sample data, for pages without a server. */

export function randomInt(min = 0, max = 100): number {
  return Math.round(Math.random() * (max - min) + min)
}

export function randomFloat(min = 0, max = 100, decimals = 2): number {
  return Number((Math.random() * (max - min) + min).toFixed(decimals))
}

export function randomCN(length = 0): string {
  return Array.from({ length }, () => String.fromCharCode(randomInt(0x4e00, 0x9fa5))).join('')
}

/** Returns one of seven pictures that are part of the app. */
export const randomImg = () => `/static/emoji/${randomInt(0, 6)}.svg`
export const randomId = () => Math.random().toString(36).slice(2)

export function randomDate(): string {
  const day = `${randomInt(2008, 2020)}年${randomInt(1, 12)}月${randomInt(1, 31)}日`
  return `${day} ${randomInt(0, 23)}:${randomInt(0, 59)}:${randomInt(0, 59)}`
}

export default { randomInt, randomFloat, randomCN, randomImg, randomId, randomDate }
