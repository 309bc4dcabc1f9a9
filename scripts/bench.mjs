import { installPackages, runPackage } from './install.mjs'

/** The folder of the built app. It isn't `dist`, because a running app may be using that folder. */
const dist = 'node_modules/.cache/bench'

installPackages()
runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn', '--outDir', dist])
runPackage('tsx/dist/cli.mjs', ['tests/bench.ts', ...process.argv.slice(2)], { env: { ...process.env, DIST: dist } })
