import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'

/** Installs the packages when there are none or when others are asked for than last time. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund'])
}

/** Runs a program with its output shown, and ends with it when it fails. */
export function run(program, args, options = {}) {
  const { status } = spawnSync(program, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

/** Runs a package's own program on this node, so that ending it leaves nothing behind. */
export function runPackage(script, args, options) {
  run(process.execPath, [`node_modules/${script}`, ...args], options)
}
