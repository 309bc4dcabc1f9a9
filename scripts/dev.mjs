import { spawn } from 'node:child_process'
import { installPackages } from './install.mjs'

/** Both sides reload on a change: the backend starts again, the page takes the new code in. */
installPackages()

const [port, imPort] = ['8080', '8084']
const settings = { IM_PORT: imPort }
const environment = {
  ...process.env,
  APP_BACKEND: `http://127.0.0.1:${port}`,
  APP_SETTINGS_TAG: `<script>appSettings = ${JSON.stringify(settings)}</script>`,
}
const sides = [
  spawn(process.execPath, ['node_modules/tsx/dist/cli.mjs', 'watch', 'server/main.ts', '--port', port, '--im-port', imPort, ...process.argv.slice(2)], { stdio: 'inherit' }),
  spawn(process.execPath, ['node_modules/vite/bin/vite.js'], { stdio: 'inherit', env: environment }),
]
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => sides.forEach((side) => side.kill(signal)))
await Promise.race(sides.map((side) => new Promise((resolve) => side.once('exit', resolve))))
sides.forEach((side) => side.kill())
