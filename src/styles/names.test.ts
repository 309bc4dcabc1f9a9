// @vitest-environment node
import { expect, it } from 'vitest'

const files = import.meta.glob<string>('/src/**/*.{vue,css}', { query: '?raw', import: 'default', eager: true })

it('each class and each animation belongs to one file, since styles hold for the whole app', () => {
  const owners = new Map<string, Set<string>>()
  for (const [file, text] of Object.entries(files)) {
    const css = file.endsWith('.css') ? text : text.replace(/^[^]*?(?=<style>|$)/, '')
    const names = css.matchAll(/^(?:  )?(\.[\w-]+|@keyframes [\w-]+)(?:::?[a-z-]+)?(?:,| \{)$/gm)
    for (const [, name = ''] of names) owners.set(name, (owners.get(name) ?? new Set()).add(file))
  }
  expect(owners.size).toBeGreaterThan(100)
  expect([...owners].filter(([, where]) => where.size > 1)).toEqual([])
})
