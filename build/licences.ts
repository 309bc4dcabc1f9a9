import { existsSync, readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/**
 * The packages whose licences must be listed. The emoji package is added by hand, because the app doesn't import it but contains copies of
 * its pictures.
 */
const packages = new Set(['@iconify-json/fluent-emoji-flat'])

/** Collects the packages in a bundle. The bundles of web workers are built first, so the list is complete when `licences` writes it. */
export function noteLicences(): Plugin {
  return {
    name: 'note-licences',
    apply: 'build',
    generateBundle(_options, bundle) {
      for (const id of Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []))) {
        const name = /.*\/node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(id)?.[1]
        const icons = /^~icons\/([^/]+)/.exec(id)?.[1]
        if (icons) packages.add(`@iconify-json/${icons}`)
        else if (name && !name.startsWith('.')) packages.add(name)
      }
    },
  }
}

/** Writes the licences of all collected packages to `licences.txt`. */
export function licences(): Plugin {
  return {
    name: 'licences',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler() {
        const [notice, ...shared] = ['notice', 'mit', 'gpl-3.0', 'lgpl-2.1'].map((name) => read(`build/licences/${name}.txt`))
        const texts = [notice, ...[...packages].sort().map(termsOf), ...shared]
        this.emitFile({ type: 'asset', fileName: 'licences.txt', source: texts.join(`\n\n${'='.repeat(80)}\n\n`) })
      },
    },
  }
}

const read = (path: string) => readFileSync(path, 'utf8').trim()

function termsOf(name: string): string {
  const folder = `node_modules/${name}`
  const { version, license } = JSON.parse(read(`${folder}/package.json`)) as { version: string; license: string }
  const texts = readdirSync(folder).filter((file) => /^(licen[cs]e|copying|notice)/i.test(file))
  return [`${name} ${version} (${license})`, ...texts.map((file) => read(`${folder}/${file}`)), ...authorOf(folder)].join('\n\n')
}

/** Returns the copyright line of an icon set, because icon packages have no licence file and name their author in `info.json`. */
function authorOf(folder: string): string[] {
  if (!existsSync(`${folder}/info.json`)) return []
  const { author } = JSON.parse(read(`${folder}/info.json`)) as { author: { name: string; url: string } }
  return [`Copyright (c) ${author.name}, ${author.url}`]
}
