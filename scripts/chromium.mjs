import { accessSync, constants } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, join } from 'node:path'

/** The Chromium of this machine: the one that CHROMIUM names, else the first on the path, else the one that the tests have brought. */
export function findChromium() {
  const { CHROMIUM = '' } = process.env
  if (isProgram(CHROMIUM)) return CHROMIUM
  const found = findProgram('chromium', 'chromium-browser', 'google-chrome')
  if (found) return found
  // Loaded only now: this file is also read before the packages are there.
  const own = createRequire(import.meta.url)('@playwright/test').chromium.executablePath()
  return isProgram(own) ? own : undefined
}

/** The first of these programs that is on the path. */
export function findProgram(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram)
}

function isProgram(path) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
