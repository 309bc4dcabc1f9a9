import { execFile, spawn } from 'node:child_process'
import { mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { installChromium, installPackages } from './install.mjs'

// Checks the types and the ESLint rules, and runs the unit tests and the end-to-end tests.

installPackages()
installChromium()

/** Contains the results and the built app. The app isn't built in `dist`, because a running app may be using that folder. */
const folder = 'node_modules/.cache/tests'
rmSync(folder, { recursive: true, force: true })
mkdirSync(folder, { recursive: true })
const environment = { ...process.env, DIST: `${folder}/dist`, PLAYWRIGHT_JSON_OUTPUT_FILE: `${folder}/end-to-end.json` }

const total = { passed: 0, failed: 0 }
function count(name, passed, failed) {
  console.log(`\n${name}: ${passed} passed, ${failed} failed`)
  total.passed += passed
  total.failed += failed
}

/** Starts a check in the background. Returns a function that waits for the check and prints its result. */
function check(name, script, ...args) {
  const work = new Promise((resolve) => {
    execFile(process.execPath, [`node_modules/${script}`, ...args], { maxBuffer: Infinity }, (error, ...texts) => resolve({ error, text: texts.join('') }))
  })
  return async () => {
    const { error, text } = await work
    if (text) console.log(text)
    count(name, error ? 0 : 1, error ? 1 : 0)
  }
}

/** Resolves with true if the program succeeded. */
function run(script, ...args) {
  const program = spawn(process.execPath, [`node_modules/${script}`, ...args], { stdio: 'inherit', env: environment })
  return new Promise((resolve) => program.once('exit', (code) => resolve(code === 0)))
}

/**
 * Counts the results of a test runner. Tests that never ran count as failed. `read` returns the number of passed tests and the number of
 * all tests.
 */
function countTests(name, endedWell, read) {
  let [passed, all] = [0, 1]
  try {
    ;[passed, all] = read(JSON.parse(readFileSync(`${folder}/${name.toLowerCase()}.json`, 'utf8')))
  } catch (error) {
    console.error(`${name}: the results could not be read`, error)
  }
  // If the runner fails although no test failed, this counts as one failure.
  count(name, passed, Math.max(all - passed, endedWell ? 0 : 1))
}

const checks = [check('Types', 'vue-tsc/bin/vue-tsc.js', '--noEmit', '-p', 'tsconfig.json'), check('Rules', 'eslint/bin/eslint.js', '.')]

const units = await run('vitest/vitest.mjs', 'run', '--reporter=minimal', '--reporter=json', `--outputFile.json=${folder}/units.json`)
countTests('Units', units, ({ numPassedTests, numTotalTests, testResults }) => {
  const unread = testResults.filter(({ assertionResults }) => !assertionResults.length)
  return [numPassedTests, numTotalTests + unread.length]
})

const isBuilt = await run('vite/bin/vite.js', 'build', '--logLevel', 'warn', '--outDir', environment.DIST)
const endToEnd = await run('@playwright/test/cli.js', 'test', ...(isBuilt ? ['--reporter=list,json'] : ['--list', '--reporter=json']))
countTests('End-to-end', isBuilt && endToEnd, ({ stats: { expected, flaky, unexpected, skipped } }) => {
  // If a test file can't be loaded, Playwright runs no tests and reports none. Then every file counts as one failed test.
  const files = readdirSync('tests').filter((file) => file.endsWith('.spec.ts'))
  return [expected + flaky, expected + flaky + unexpected + skipped || files.length]
})

for (const tell of checks) await tell()
console.log(`\n${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed ? 1 : 0
