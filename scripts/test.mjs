import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { findChromium } from './chromium.mjs'
import { installPackages, run, runPackage } from './install.mjs'

/** Everything that says whether the app is sound: types, rules, the small tests, then the roads through the app. */
installPackages()
if (!findChromium()) {
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo']
  for (const args of [['update'], ['install', '-y', 'chromium', 'fonts-noto-cjk']]) {
    const [program, ...rest] = [...asRoot, 'apt-get', ...args]
    run(program, rest, { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } })
  }
}

const results = 'test-results/counts'
rmSync(results, { recursive: true, force: true })
mkdirSync(results, { recursive: true })

const total = { passed: 0, failed: 0 }
function count(name, passed, failed) {
  console.log(`\n${name}: ${passed} passed, ${failed} failed\n`)
  total.passed += passed
  total.failed += failed
}

function check(name, script, args) {
  const { status } = spawnSync(process.execPath, [`node_modules/${script}`, ...args], { stdio: 'inherit' })
  count(name, status === 0 ? 1 : 0, status === 0 ? 0 : 1)
}

/** A runner that ends badly without naming a failed test has failed all the same. */
function test(name, script, args, file, read) {
  const environment = { ...process.env, PLAYWRIGHT_JSON_OUTPUT_FILE: file }
  const { status } = spawnSync(process.execPath, [`node_modules/${script}`, ...args], { stdio: 'inherit', env: environment })
  let counts = [0, 0]
  try {
    counts = read(JSON.parse(readFileSync(file, 'utf8')))
  } catch (error) {
    console.error(`${name} left no results`, error)
  }
  count(name, counts[0], status === 0 ? counts[1] : Math.max(counts[1], 1))
}

check('Types', 'vue-tsc/bin/vue-tsc.js', ['--noEmit', '-p', 'tsconfig.json'])
check('Rules', 'eslint/bin/eslint.js', ['.'])
test('Units', 'vitest/vitest.mjs', ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${results}/units.json`], `${results}/units.json`, (report) => [
  report.numPassedTests,
  report.numFailedTests,
])
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn'])
test('Roads', '@playwright/test/cli.js', ['test', '--reporter=list,json'], `${results}/roads.json`, ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])

console.log(`${total.passed} passed, ${total.failed} failed`)
process.exitCode = total.failed ? 1 : 0
