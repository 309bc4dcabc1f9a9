/*
 * Holds the palette and body features of the animals as plain data, in two tables checked against
 * two shapes. The larger table builds its cats and dogs by spreading a shared set of defaults and
 * then adding colours and exceptions, while its rabbits are written out in full. The second table
 * holds simpler creatures that need fewer fields. The keys of both tables are joined into one type
 * of permitted names, so adding an entry to either table also extends that type. Nothing here runs
 * beyond building the objects.
 */
import type { Look } from './animals.ts'
import type { SmallLook } from './smallAnimals.ts'

/**
 * Defaults spread first into each cat entry, so a field written after the spread replaces the one
 * given here. For example, lanlan spreads ears 'cat' and then sets ears 'folded', and keeps the
 * tail 'long' from here. Moving the spread to the end of an entry would undo such exceptions. The
 * const assertion keeps the values as literal types instead of widening them to string, so they
 * still fit a field that accepts only fixed words.
 */
const cat = { kind: 'cat', ears: 'cat', tail: 'long' } as const
/**
 * Works like the cat defaults, but dog entries replace more of it: duanduan keeps the prick ears
 * and changes only the tail, to 'stub', while jimao changes both, to 'flop' and 'plume'. Changing
 * a value here therefore reaches just the entries that don't set that field themselves. The kind
 * is not replaced in any entry. Unlike the cats, most dogs give no eyes colour; erha is the
 * exception.
 */
const dog = { kind: 'dog', ears: 'prick', tail: 'curl' } as const

/** The animals of the world, each known by its name in every picture. */
export const looks = {
  // Cats
  buding: { ...cat, base: '#f2a65a', light: '#fff0d9', dark: '#d9803a', pattern: 'tabby', eyes: '#c9b24a', neck: { kind: 'bell', colour: '#4f9d8f' } },
  tangyuan: { ...cat, base: '#fbf4ea', light: '#ffffff', dark: '#e9dccb', pattern: 'plain', eyes: '#7fb6d9', neck: { kind: 'bow', colour: '#f08a8a' } },
  meiqiu: { ...cat, base: '#45414d', light: '#5c5765', dark: '#33303a', pattern: 'plain', eyes: '#e2c044', neck: { kind: 'tag', colour: '#e76f6f' } },
  naigai: { ...cat, base: '#efe2cf', light: '#fbf3e6', dark: '#6b4c43', pattern: 'points', eyes: '#6fb2e0', fur: 'long', tail: 'plume' },
  xiaohu: { ...cat, base: '#a59486', light: '#efe6da', dark: '#6f5f55', pattern: 'tabby', eyes: '#9fb95a' },
  huahua: { ...cat, base: '#ef9f56', light: '#fffaf2', dark: '#574a50', pattern: 'calico', eyes: '#b8bd58', neck: { kind: 'bell', colour: '#e2746b' } },
  lanlan: { ...cat, ears: 'folded', base: '#97a3b3', light: '#c6ceda', dark: '#74808f', pattern: 'plain', eyes: '#e0a13d' },
  jingzhang: { ...cat, base: '#4a4650', light: '#fffdf8', dark: '#33303a', pattern: 'bicolour', eyes: '#a8c35c', neck: { kind: 'bow', colour: '#e2574c' } },
  boluo: { ...cat, base: '#f7c483', light: '#fff6e8', dark: '#e2a052', pattern: 'bicolour', eyes: '#8fb46a' },
  doudou: { ...cat, base: '#b9b4b0', light: '#f7f3ee', dark: '#8a8480', pattern: 'tabby', eyes: '#7fb27a', neck: { kind: 'tag', colour: '#f0b13f' } },
  mianhua: { ...cat, base: '#dfe3ea', light: '#ffffff', dark: '#b7bfcc', pattern: 'bicolour', fur: 'long', tail: 'plume', eyes: '#86b9c9' },
  xuegao: { ...cat, base: '#f4e6d6', light: '#fffaf2', dark: '#a8826f', pattern: 'points', eyes: '#79b4e2' },
  sanmao: { ...cat, base: '#cba37c', light: '#fff3e0', dark: '#93704f', pattern: 'tabby', eyes: '#8fb46a' },
  niunai: { ...cat, base: '#4a4650', light: '#fffdf8', dark: '#4a4650', pattern: 'patch', eyes: '#d9b44a' },
  heitang: { ...cat, base: '#3f3b47', light: '#57525f', dark: '#33303a', pattern: 'plain', eyes: '#a9c766' },
  // Dogs
  chaiqi: { ...dog, base: '#e9a35f', light: '#fff3df', dark: '#cc8242', pattern: 'cheeks', neck: { kind: 'scarf', colour: '#5f9ea0' } },
  jimao: { ...dog, ears: 'flop', tail: 'plume', fur: 'long', base: '#f0c27f', light: '#fbe3bb', dark: '#d9a25c', pattern: 'plain', neck: { kind: 'tag', colour: '#d9604f' } },
  duanduan: { ...dog, tail: 'stub', hasShortLegs: true, base: '#eca15d', light: '#fffaf0', dark: '#cf8440', pattern: 'blaze', neck: { kind: 'scarf', colour: '#e46e62' } },
  xueqiu: { ...dog, fur: 'long', base: '#fdfaf4', light: '#ffffff', dark: '#e8e0d4', pattern: 'plain', neck: { kind: 'tag', colour: '#6fa8dc' } },
  erha: { ...dog, tail: 'curl', base: '#7b8694', light: '#ffffff', dark: '#66717f', pattern: 'mask', eyes: '#7cc0e8' },
  juanjuan: { ...dog, ears: 'flop', tail: 'stub', fur: 'curly', base: '#b9805a', light: '#d6a27c', dark: '#96613f', pattern: 'plain', neck: { kind: 'bow', colour: '#f3b5c1' } },
  changchang: { ...dog, ears: 'flop', tail: 'long', hasShortLegs: true, base: '#7a4b3a', light: '#d9955c', dark: '#5b3a32', pattern: 'tan', neck: { kind: 'tag', colour: '#5aa38d' } },
  niuniu: { ...dog, ears: 'bat', tail: 'stub', base: '#e8cba6', light: '#f8ead6', dark: '#6b5148', pattern: 'plain', neck: { kind: 'scarf', colour: '#4f7cac' } },
  bianbian: { ...dog, ears: 'tipped', tail: 'plume', fur: 'long', base: '#3f3c48', light: '#fffdf8', dark: '#3f3c48', pattern: 'blaze', neck: { kind: 'tag', colour: '#e5645a' } },
  bige: { ...dog, ears: 'flop', tail: 'long', base: '#c98250', light: '#fffaf0', dark: '#5a4540', pattern: 'blaze', neck: { kind: 'tag', colour: '#e8b83e' } },
  dahuang: { ...dog, ears: 'tipped', tail: 'curl', base: '#dcae72', light: '#f6e3c2', dark: '#b98a4e', pattern: 'cheeks', neck: { kind: 'tag', colour: '#c8553d' } },
  banban: { ...dog, ears: 'flop', tail: 'long', base: '#ffffff', light: '#fffefb', dark: '#4d4650', pattern: 'patch', neck: { kind: 'scarf', colour: '#e9a13b' } },
  mantou: { ...dog, ears: 'flop', tail: 'puff', fur: 'curly', base: '#fffaf2', light: '#ffffff', dark: '#eadfce', pattern: 'plain', neck: { kind: 'bow', colour: '#7fb5d9' } },
  laifu: { ...dog, ears: 'flop', tail: 'long', base: '#f3dfba', light: '#fff8ea', dark: '#c98f55', pattern: 'patch', neck: { kind: 'tag', colour: '#5f9ea0' } },
  xiaohei: { ...dog, ears: 'tipped', tail: 'long', base: '#4d4853', light: '#6a6470', dark: '#3d3944', pattern: 'plain', neck: { kind: 'scarf', colour: '#e6a93c' } },
  // Rabbits
  tutu: { kind: 'rabbit', ears: 'long', tail: 'puff', base: '#f7f1e8', light: '#ffffff', dark: '#dccfc0', pattern: 'plain' },
  kele: { kind: 'rabbit', ears: 'lop', tail: 'puff', base: '#a87d62', light: '#ead6c3', dark: '#87604a', pattern: 'plain', neck: { kind: 'bow', colour: '#f2c14e' } },
  huihui: { kind: 'rabbit', ears: 'long', tail: 'puff', base: '#a9afb9', light: '#f6f4f0', dark: '#7f8793', pattern: 'blaze' },
} satisfies Record<string, Look>

/**
 * These entries carry a kind and three colours, with hasCrest added only where it applies, and
 * they have no ears, tail, pattern or neck fields. Using satisfies checks each entry against
 * SmallLook without giving the table that wider type, so the exact keys survive for the Name type
 * below. Annotating the constant as a Record with string keys would pass the same check but lose
 * the list of names.
 */
export const smallLooks = {
  huasheng: { kind: 'hamster', base: '#efb56f', light: '#fff6e6', dark: '#c98c4c' },
  zhima: { kind: 'hamster', base: '#b9b2b5', light: '#fbf8f5', dark: '#6b6168', hasCrest: true },
  bobo: { kind: 'cavy', base: '#e39a55', light: '#fffaf2', dark: '#5b474a' },
  liulian: { kind: 'hedgehog', base: '#8d7263', light: '#f9e4cd', dark: '#6b5348' },
  douya: { kind: 'bird', base: '#7cc576', light: '#f8e27a', dark: '#4a8a5c' },
  xiaotaiyang: { kind: 'bird', base: '#b9bcc6', light: '#fae37d', dark: '#8b909e', hasCrest: true },
  lantian: { kind: 'bird', base: '#78bde6', light: '#ffffff', dark: '#4a7fae' },
  gaga: { kind: 'duck', base: '#fcd65c', light: '#fff2b8', dark: '#e0a93a' },
  manman: { kind: 'turtle', base: '#a9c77a', light: '#dfc98a', dark: '#6f9460' },
  jinyu: { kind: 'fish', base: '#f28b4b', light: '#ffd9b0', dark: '#e0633a' },
} satisfies Record<string, SmallLook>

/**
 * Union of the literal keys of both tables, so a misspelt animal is a compile error. A name
 * doesn't say which table it came from, so a lookup has to test for that first. Keep the keys
 * distinct across the tables: the same key in both would collapse into one member here and leave
 * the two animals impossible to tell apart by name.
 */
export type Name = keyof typeof looks | keyof typeof smallLooks
