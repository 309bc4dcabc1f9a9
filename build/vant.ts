import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const iconStyle = 'node_modules/vant/es/icon/index.css'
const fontFolder = 'node_modules/.cache/kit-icons'

/**
 * Imports the CSS of the Vant components that a file uses. Moves Vant's icon font into its own file, so that pages without icons don't load
 * the font.
 */
export function vant(): Plugin {
  return {
    name: 'vant',
    enforce: 'pre',
    buildStart() {
      const font = /base64,([^)"']+)/.exec(readFileSync(iconStyle, 'utf8'))?.[1]
      if (!font) throw new Error('The icon font was not found in the CSS of Vant')
      mkdirSync(fontFolder, { recursive: true })
      writeFileSync(`${fontFolder}/icons.woff2`, Buffer.from(font, 'base64'))
    },
    transform(code, id) {
      if (id.endsWith(iconStyle)) {
        return code
          .replace(/url\(data:font[^)]*\)/, 'url(../../../.cache/kit-icons/icons.woff2)')
          .replace(/,\s*url\(\/\/[^)]*\)\s*format\([^)]*\)/g, '')
      }
      if (id.includes('node_modules') || !/\.(vue|ts)$/.test(id)) return
      const names = [...code.matchAll(/import \{([^}]*)\} from 'vant'/g)].flatMap((found) => found[1]?.split(',') ?? [])
      if (!names.length) return
      const imports = names.map((name) => styleOf(name.trim().replace(/ as .*/, ''))).join('')
      const scriptStart = id.endsWith('.vue') ? (/<script[^>]*>/.exec(code)?.[0] ?? '') : ''
      return scriptStart ? code.replace(scriptStart, scriptStart + imports) : imports + code
    },
  }
}

/**
 * Returns the import of a component's CSS, such as "swipe-item" for `SwipeItem` or "toast" for `showToast`. Settings and types have no CSS.
 */
function styleOf(name: string): string {
  if (!name || name.startsWith('type ') || /^set|DefaultOptions$/.test(name)) return ''
  const control = name
    .replace(/^(show|close)(Loading|Confirm)?/, '')
    .replace(/\B[A-Z]/g, '-$&')
    .toLowerCase()
  return `import 'vant/es/${control}/style/index.mjs';`
}
