import { accessSync, constants } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, join } from 'node:path'

/** Returns the path of Chromium or Chrome, if there is one: from the environment variable CHROMIUM, from PATH, or from Playwright. */
export function findChromium() {
  const { CHROMIUM = '' } = process.env
  if (isProgram(CHROMIUM)) return CHROMIUM
  const found = findProgram('chromium', 'chromium-browser', 'google-chrome')
  if (found) return found
  // Playwright isn't imported at the top, because this file is also used before the packages are installed.
  const own = createRequire(import.meta.url)('@playwright/test').chromium.executablePath()
  return isProgram(own) ? own : undefined
}

/** Returns the path of the first program in `names` that is found in PATH. */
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
