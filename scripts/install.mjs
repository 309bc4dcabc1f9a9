import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { findChromium, findProgram } from './chromium.mjs'

/** Installs the packages when there are none or when others are asked for than last time. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  // On Windows npm is a script, which only a shell runs.
  run('npm ci --no-audit --no-fund', [], { shell: true })
}

/** Installs a browser for the tests when there is none: the system's own where it is a package, else the one that comes with the tests. */
export function installChromium() {
  if (findChromium()) return
  console.log('Installing Chromium …')
  if (!findProgram('apt-get')) return runPackage('@playwright/test/cli.js', ['install', '--no-shell', 'chromium'])
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo']
  for (const args of [['update'], ['install', '-y', 'chromium', 'fonts-noto-cjk']]) {
    const [program, ...rest] = [...asRoot, 'apt-get', ...args]
    run(program, rest, { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
  }
}

/** Runs a program with its output shown, and ends with it when it fails. */
export function run(program, args, options = {}) {
  const { status, error } = spawnSync(program, args, { stdio: 'inherit', ...options })
  if (error) console.error(error.message)
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a package's own program on this node, so that ending it leaves nothing behind. */
export function runPackage(script, args, options) {
  run(process.execPath, [`node_modules/${script}`, ...args], options)
}
