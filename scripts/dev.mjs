import { spawn } from 'node:child_process'
import { installPackages } from './install.mjs'

// Starts the backend and the app for development. When code changes, the backend restarts and the page updates itself.

installPackages()

const port = '8080'
const environment = { VITE_IM_PORT: port, ...process.env, APP_BACKEND: `http://127.0.0.1:${port}` }
const sides = [
  spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'watch', 'server/main.ts', '--port', port, ...process.argv.slice(2)], { stdio: 'inherit' }),
  spawn(process.execPath, ['node_modules/vite/bin/vite.js'], { stdio: 'inherit', env: environment }),
]
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => sides.forEach((side) => side.kill(signal)))
await Promise.race(sides.map((side) => new Promise((resolve) => side.once('exit', resolve))))
sides.forEach((side) => side.kill())
