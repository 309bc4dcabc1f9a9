import { icons } from '@iconify-json/fluent-emoji-flat'
import { at } from './shapes.ts'

/** The gifts that users send each other. `way` is the movement of the small emoji in a gift's animation. */
export const gifts = {
  fish: { emoji: 'fish', way: 'falls' },
  bone: { emoji: 'bone', way: 'falls' },
  yarn: { emoji: 'yarn', way: 'falls' },
  rose: { emoji: 'rose', way: 'falls' },
  drumstick: { emoji: 'poultry-leg', way: 'falls' },
  bear: { emoji: 'teddy-bear', way: 'bursts' },
  cake: { emoji: 'birthday-cake', way: 'bursts' },
  crown: { emoji: 'crown', way: 'bursts' },
  clover: { emoji: 'four-leaf-clover', way: 'falls' },
  lollipop: { emoji: 'lollipop', way: 'falls' },
  sunflower: { emoji: 'sunflower', way: 'bursts' },
  balloon: { emoji: 'balloon', way: 'rises' },
  bouquet: { emoji: 'bouquet', way: 'bursts' },
  rainbow: { emoji: 'rainbow', way: 'rises' },
  rocket: { emoji: 'rocket', way: 'rises' },
  castle: { emoji: 'castle', way: 'bursts' },
} satisfies Record<string, { emoji: string; way: 'falls' | 'rises' | 'bursts' }>

export type GiftName = keyof typeof gifts

export function gift(name: GiftName, side: number): string {
  const { body = '' } = icons.icons[gifts[name].emoji] ?? {}
  return at(0, 0, body, { size: side / 32 })
}
