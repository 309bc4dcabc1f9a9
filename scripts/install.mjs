import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { findChromium, findProgram } from './chromium.mjs'

/** Installs the packages if there are none, or if `package-lock.json` has changed since they were installed. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  // On Windows npm is a script, which only a shell can run.
  run('npm ci --no-audit --no-fund', [], { shell: true })
}

/** Installs Chromium for the tests if there is none: with apt-get if the system has it, else with Playwright. */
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

/** Runs a program and shows its output. If the program fails, this process exits. */
export function run(program, args, options = {}) {
  const { status, error } = spawnSync(program, args, { stdio: 'inherit', ...options })
  if (error) console.error(error.message)
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a package's program. `script` is its path in `node_modules`. */
export function runPackage(script, args, options) {
  run(process.execPath, [`node_modules/${script}`, ...args], options)
}
