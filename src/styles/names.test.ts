// @vitest-environment node
import { posix } from 'node:path'
import { expect, it } from 'vitest'

const files = import.meta.glob<string>('/src/**/*.{vue,css,ts}', { query: '?raw', import: 'default', eager: true })
const everywhere = '/src/styles/base.css'

/** The files that define each class and each animation, by the name of the class or the animation. */
const owners = new Map<string, Set<string>>()
for (const [file, text] of Object.entries(files)) {
  if (file.endsWith('.ts')) continue
  const css = file.endsWith('.css') ? text : text.slice(text.search(/<style>|$/))
  // A class is defined where it is the whole selector (".card {"), but not where it is part of a longer selector (".row .card {").
  const names = css.matchAll(/^(?:  )?(\.[\w-]+|@keyframes [\w-]+)(?:::?[a-z-]+)?(?:,| \{)$/gm)
  for (const [, name = ''] of names) owners.set(name, (owners.get(name) ?? new Set()).add(file))
}

it('each class and each animation is defined in only one file', () => {
  expect(owners.size).toBeGreaterThan(100)
  expect([...owners].filter(([, where]) => where.size > 1)).toEqual([])
})

it('every file imports the styles of the classes that it uses', () => {
  const shared = reachableFrom(everywhere)
  const missing = Object.entries(files).flatMap(([file, text]) => {
    const used = [...text.matchAll(/[^:]class="([^"]+)"/g)].flatMap(([, names = '']) => names.split(/\s+/))
    const styled = used.flatMap((name) => [...(owners.get(`.${name}`) ?? [])].map((owner) => ({ name, owner })))
    const near = new Set([...shared, ...reachableFrom(file)])
    return styled.filter(({ owner }) => !near.has(owner)).map(({ name, owner }) => `${file}: .${name} of ${owner}`)
  })
  expect(missing).toEqual([])
})

function reachableFrom(start: string, seen = new Set<string>()): Set<string> {
  seen.add(start)
  for (const [, path = ''] of (files[start] ?? '').matchAll(/(?:from|import) '([@.]\/?[^']+)'/g)) {
    const whole = path.startsWith('@/') ? `/src/${path.slice(2)}` : posix.join(posix.dirname(start), path)
    const found = [whole, `${whole}.ts`, `${whole}/index.ts`].find((candidate) => candidate in files)
    if (found && !seen.has(found)) reachableFrom(found, seen)
  }
  return seen
}
